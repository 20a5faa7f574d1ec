# The content folder that the program reads, build/…/content: links to what lies in content/, so that a change
# there counts at once, and what the build makes of content/sound.
file(GLOB_RECURSE content_files CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/*)
set(sound_files ${content_files})
list(FILTER sound_files INCLUDE REGEX "/content/sound/")

set(sounds ${CMAKE_BINARY_DIR}/sounds)
add_custom_command(
    OUTPUT ${sounds}.stamp
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${sounds}
    COMMAND fennic-soundbank ${CMAKE_SOURCE_DIR}/content/sound ${sounds}
    COMMAND ${CMAKE_COMMAND} -E touch ${sounds}.stamp
    DEPENDS ${sound_files} $<TARGET_OBJECTS:host_sound_banks> $<TARGET_OBJECTS:app_soundbank>
    COMMENT "Making the sounds" VERBATIM)

set(content ${CMAKE_BINARY_DIR}/content)
add_custom_command(
    OUTPUT ${content}.stamp
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${content}
    COMMAND cp --recursive --symbolic-link ${CMAKE_SOURCE_DIR}/content ${content}
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${content}/sound
    COMMAND cp --recursive --remove-destination ${sounds}/. ${content}
    COMMAND ${CMAKE_COMMAND} -E touch ${content}.stamp
    DEPENDS ${content_files} ${sounds}.stamp
    COMMENT "Putting the content together" VERBATIM)
add_custom_target(content ALL DEPENDS ${content}.stamp)
add_dependencies(solvane content)
