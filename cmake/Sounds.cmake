# The recipes in assets/sounds become sounds and music in the build folder's assets/sounds.
find_program(OGGENC oggenc REQUIRED)
file(GLOB sources CONFIGURE_DEPENDS src/soundmaker/*)
add_executable(soundmaker ${sources})
target_link_libraries(soundmaker PRIVATE vorpex_base)
target_compile_options(soundmaker PRIVATE -O2 -fno-sanitize=all) # it computes a lot of samples

set(sounds ${CMAKE_BINARY_DIR}/assets/sounds)
set(instruments ${CMAKE_SOURCE_DIR}/assets/sounds/instruments.json)
file(GLOB recipes CONFIGURE_DEPENDS assets/sounds/*.json)
# Each of them fills a folder of its own, which is emptied first: a renamed sound must not be found as before.
list(TRANSFORM recipes REPLACE "^.*/(.*)\\.json$" "${sounds}/\\1" OUTPUT_VARIABLE soundFolders)
# The commands depend on the maker's sources, not on the program: that is linked anew whenever the base changes.
add_custom_command(OUTPUT ${sounds}/made
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${soundFolders}
    COMMAND soundmaker ${CMAKE_SOURCE_DIR}/assets/sounds ${sounds}
    COMMAND ${CMAKE_COMMAND} -E touch ${sounds}/made
    DEPENDS ${recipes} ${sources}
    COMMENT "Making sounds" VERBATIM)

file(GLOB scores CONFIGURE_DEPENDS assets/sounds/music/*.json)
foreach(score IN LISTS scores)
    get_filename_component(name ${score} NAME_WE)
    set(song ${sounds}/music/${name})
    add_custom_command(OUTPUT ${song}.ogg
        COMMAND soundmaker --music ${score} ${song}.wav
        COMMAND ${OGGENC} --quiet --quality 5 --serial 1 --output ${song}.ogg ${song}.wav
        COMMAND ${CMAKE_COMMAND} -E rm ${song}.wav
        DEPENDS ${score} ${instruments} ${sources}
        COMMENT "Playing ${name}" VERBATIM)
    list(APPEND songs ${song}.ogg)
endforeach()
# The same holds for renamed songs and recipe files.
file(GLOB old LIST_DIRECTORIES true ${sounds}/* ${sounds}/music/*)
list(REMOVE_ITEM old ${soundFolders} ${sounds}/made ${sounds}/music ${songs})
if(old)
    file(REMOVE_RECURSE ${old})
endif()
add_custom_target(sounds ALL DEPENDS ${sounds}/made ${songs})
add_dependencies(vorpex_assets sounds)
