# The sources of a folder can be compiled together, up to ten at a time, which takes about half the time. Two that give
# the same name to something of their own are kept apart. Should they get into each other's way all the same,
# `cmake --preset sanitize -D HOUSE_JOINS_SOURCES=OFF` has each compiled by itself.

# house_joined(name result source...): if HOUSE_JOINS_SOURCES is on, files that include the sources. Their paths are
# written as below the current folder, so that all clones share the compiler's cache.
function(house_joined name result)
    if(NOT HOUSE_JOINS_SOURCES)
        set(${result} ${ARGN} PARENT_SCOPE)
        return()
    endif()
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${ARGN})
    set(files)
    set(taken)
    set(count 10)
    foreach(source ${ARGN})
        house_names_in(${source} names)
        set(clashes ${names})
        list(FILTER clashes INCLUDE REGEX "^(${taken})$")
        if(clashes OR count EQUAL 10)
            list(LENGTH files number)
            set(file ${CMAKE_BINARY_DIR}/joined/${name}_${number}.cpp)
            list(APPEND files ${file})
            set(text_${number})
            set(taken)
            set(count 0)
        endif()
        list(JOIN names "|" more)
        string(APPEND taken "|${more}")
        math(EXPR count "${count} + 1")
        if(names MATCHES "\nusing")  # what it brings in could hide what the next one means
            set(count 10)
        endif()
        cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_CURRENT_SOURCE_DIR})
        string(APPEND text_${number} "#include \"${source}\"\n")
    endforeach()
    foreach(file ${files})
        list(FIND files ${file} number)
        file(CONFIGURE OUTPUT ${file} CONTENT "${text_${number}}" @ONLY)
    endforeach()
    set_source_files_properties(${files} PROPERTIES COMPILE_OPTIONS -Wno-shadow)  # names of its neighbours
    set(${result} ${files} PARENT_SCOPE)
endfunction()

# house_names_in(source result): what the source defines outside of functions and classes. A "using enum" or
# "using namespace" there is also in the list.
function(house_names_in source result)
    file(READ ${source} text)
    string(REGEX REPLACE "\nnamespace [^\n]*" "" text "${text}")
    string(REGEX REPLACE "\\[\\[[a-z_:]+\\]\\] " "" text "${text}")
    string(REPLACE "[" "(" text "${text}")  # a bracket would join the elements of a list
    set(definition "[A-Za-z][^\n(={;]*[ *&][A-Za-z0-9_]+( =| :| ?{|\\()")
    string(REGEX MATCHALL "\n(${definition}|using (enum|namespace) )" names "${text}")
    list(TRANSFORM names REPLACE ".*[ *&]([A-Za-z0-9_]+)( =| :| ?{|\\()$" "\\1")
    set(${result} ${names} PARENT_SCOPE)
endfunction()
