# The words of playthroughs need no list: each source FooWords.cpp of their folder defines `AddFooWords`.

# house_words(target folder): writes `AddAllWords`, which calls them all.
function(house_words target folder)
    file(GLOB sources CONFIGURE_DEPENDS ${folder}/*Words.cpp)
    foreach(source ${sources})
        cmake_path(GET source STEM name)
        string(APPEND declarations "void Add${name}(Words& words);\n")
        string(APPEND calls "    Add${name}(words);\n")
    endforeach()
    file(CONFIGURE OUTPUT AllWords.cpp CONTENT [[
#include "app/playthrough/words/AllWords.h"

namespace Fennic::Solvane {

${declarations}
void AddAllWords(Words& words) {
${calls}}

}  // namespace Fennic::Solvane
]])
    target_sources(${target} PRIVATE ${CMAKE_CURRENT_BINARY_DIR}/AllWords.cpp)
endfunction()
