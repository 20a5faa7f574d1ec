# Every folder with sources is one library of the same name: a new file or folder needs no list.

# house_folders(root result): all folders below `root` that hold sources, `root` included.
function(house_folders root result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${root} ${root}/*.cpp)
    set(folders)
    foreach(source ${sources})
        cmake_path(GET source PARENT_PATH folder)
        list(APPEND folders "${folder}")
    endforeach()
    list(REMOVE_DUPLICATES folders)
    set(${result} ${folders} PARENT_SCOPE)
endfunction()

# house_name(folder result): host/physics becomes host_physics.
function(house_name folder result)
    string(REPLACE "/" "_" name "${folder}")
    set(${result} ${name} PARENT_SCOPE)
endfunction()

# house_uses(folder result): the libraries in `<name>_uses` of `folder` and of all folders above it.
function(house_uses folder result)
    set(uses)
    while(folder)
        house_name(${folder} name)
        list(APPEND uses ${${name}_uses})
        cmake_path(GET folder PARENT_PATH folder)
    endwhile()
    set(${result} ${uses} PARENT_SCOPE)
endfunction()
