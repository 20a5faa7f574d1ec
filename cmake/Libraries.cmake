# The libraries of the house, each as one target that a folder can name.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(fmt REQUIRED)
find_package(glm REQUIRED)
find_package(nlohmann_json REQUIRED)
find_package(TBB REQUIRED)
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)

foreach(entry
        bullet:bullet sdl2:sdl2 epoxy:epoxy egl:egl
        fontconfig:fontconfig freetype:freetype2 harfbuzz:harfbuzz
        png:libpng sndfile:sndfile curl:libcurl openxr:openxr x11:x11)
    string(REPLACE ":" ";" entry ${entry})
    list(GET entry 0 name)
    list(GET entry 1 module)
    pkg_check_modules(${name} REQUIRED IMPORTED_TARGET GLOBAL ${module})
endforeach()

# These two come without a description for pkg-config.
add_library(recast INTERFACE)
target_include_directories(recast SYSTEM INTERFACE /usr/include/recastnavigation)
target_link_libraries(recast INTERFACE DetourTileCache Detour Recast)

add_library(msgpack INTERFACE)
target_compile_definitions(msgpack INTERFACE MSGPACK_NO_BOOST)

# The description of this one brings the flags of readline, which give _XOPEN_SOURCE another value than the precompiled
# headers have.
add_library(fluidsynth INTERFACE)
target_link_libraries(fluidsynth INTERFACE -lfluidsynth)
