# Shader files travel inside the program: a new file needs no list, and no folder has to be found at run time.

# house_shader_files(target folder): ShaderText("Unlit") gives the text of folder/Unlit.glsl.
function(house_shader_files target folder)
    file(GLOB shaders CONFIGURE_DEPENDS ${folder}/*.glsl)
    set(source ${CMAKE_CURRENT_BINARY_DIR}/ShaderFiles.cpp)
    add_custom_command(
        OUTPUT ${source}
        COMMAND ${CMAKE_COMMAND} -D source=${source} -D "shaders=${shaders}" -P ${CMAKE_SOURCE_DIR}/cmake/WriteShaderFiles.cmake
        DEPENDS ${shaders} ${CMAKE_SOURCE_DIR}/cmake/WriteShaderFiles.cmake
        COMMENT "Collecting shader files" VERBATIM)
    target_sources(${target} PRIVATE ${source})
endfunction()
