# Precompiled headers. Each clone makes its own, because they know where their files lie. Beside each stands the sum of
# what it was made from, the same in every clone: the compiler cache goes by that, so that all clones share it.

# house_precompiled(name header flags...): build/…/name.pch, made from `header` below cmake/.
function(house_precompiled name header)
    file(RELATIVE_PATH root ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
    separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${HOUSE_CONFIG}}")
    get_directory_property(options COMPILE_OPTIONS)
    set(compiler ${CMAKE_CXX_COMPILER} ${flags} ${options} -std=c++2b ${ARGN})
    set(compile ${compiler} -I${root}/src -fpch-instantiate-templates -x c++-header ${root}/cmake/${header})
    # The list of what it depends on has whole paths: CMake would read relative ones from the wrong folder.
    set(list_inputs ${compiler} -I${CMAKE_SOURCE_DIR}/src -x c++-header ${CMAKE_SOURCE_DIR}/cmake/${header} -M)
    add_custom_command(
        OUTPUT ${CMAKE_BINARY_DIR}/${name}.pch
        COMMAND ${compile} -E -P -o ${name}.txt
        COMMAND ${CMAKE_COMMAND} -E sha256sum ${name}.txt > ${name}.pch.sum
        COMMAND ${list_inputs} -MF ${name}.pch.d -MT ${CMAKE_BINARY_DIR}/${name}.pch
        COMMAND ${compile} -o ${name}.pch
        DEPFILE ${CMAKE_BINARY_DIR}/${name}.pch.d
        DEPENDS ${CMAKE_SOURCE_DIR}/cmake/${header}
        WORKING_DIRECTORY ${CMAKE_BINARY_DIR}
        COMMENT "Precompiling ${header}" VERBATIM COMMAND_EXPAND_LISTS)
    add_custom_target(${name} DEPENDS ${CMAKE_BINARY_DIR}/${name}.pch)
endfunction()

# house_use_precompiled(target name)
function(house_use_precompiled target name)
    add_dependencies(${target} ${name})
    target_compile_options(${target} PRIVATE "SHELL:-include-pch ${name}.pch")
endfunction()
