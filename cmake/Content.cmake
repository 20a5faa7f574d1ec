# The content folder that the program reads, build/…/content: links to what lies in content/, so that a change there
# counts at once and needs no build, and the sound banks that the build makes of the cue sheets.
set(content ${CMAKE_BINARY_DIR}/content)
set(sounds ${CMAKE_BINARY_DIR}/sounds)

file(GLOB entries CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/content ${CMAKE_SOURCE_DIR}/content/*)
list(REMOVE_ITEM entries sound)
file(REMOVE_RECURSE ${content})
file(MAKE_DIRECTORY ${content})
file(REAL_PATH ${content} from)
file(REAL_PATH ${CMAKE_SOURCE_DIR}/content to)
file(RELATIVE_PATH way ${from} ${to})
foreach(entry ${entries})
    file(CREATE_LINK ${way}/${entry} ${content}/${entry} SYMBOLIC)
endforeach()
foreach(entry sound streaming)
    file(CREATE_LINK ../sounds/${entry} ${content}/${entry} SYMBOLIC)
endforeach()

# The banks are made again when a sheet or a recording is changed, added or removed.
set(patterns project.json bgm_*.json se_*.json voice_*.json *.flac *.ogg *.opus *.wav)
list(TRANSFORM patterns PREPEND ${CMAKE_SOURCE_DIR}/content/)
file(GLOB_RECURSE sound_files CONFIGURE_DEPENDS ${patterns})
list(FILTER sound_files INCLUDE REGEX "/sound/")
file(CONFIGURE OUTPUT ${sounds}.list CONTENT "${sound_files}")

# Each wave is made only once for all clones and presets. The cache is named after what makes the waves.
find_program(SPEECH_PROGRAM espeak-ng)
set(makers WaveMaker.cpp Instruments.cpp Speech.cpp Loudness.cpp)
list(TRANSFORM makers PREPEND ${CMAKE_SOURCE_DIR}/src/app/soundbank/)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${makers})
set(sum ${SPEECH_PROGRAM})
foreach(maker ${makers})
    file(MD5 ${maker} part)
    string(MD5 sum "${sum}${part}")
endforeach()
set(HOUSE_WAVE_CACHE "$ENV{HOME}/.cache/solvane" CACHE PATH "Where the waves that the build makes are kept")

# Leaks are looked for by the tests, which know those of outside libraries.
add_custom_command(
    OUTPUT ${sounds}.stamp
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${sounds}
    COMMAND ${CMAKE_COMMAND} -E env LSAN_OPTIONS=detect_leaks=0
            $<TARGET_FILE:fennic-soundbank> ${CMAKE_SOURCE_DIR}/content ${sounds} --cache ${HOUSE_WAVE_CACHE}/waves-${sum}
    COMMAND ${CMAKE_COMMAND} -E touch ${sounds}.stamp
    DEPENDS ${sound_files} ${sounds}.list $<TARGET_OBJECTS:host_sound_banks> $<TARGET_OBJECTS:app_soundbank>
    COMMENT "Making the sounds" VERBATIM)
add_custom_target(content ALL DEPENDS ${sounds}.stamp)
add_dependencies(solvane content)
