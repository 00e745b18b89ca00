# Test programs and benchmarks.
enable_testing()
include(GoogleTest)

# What tests and benchmarks share. The basics need no scene.
set(basicSources BoardPicture.cpp ExpectedErrors.cpp Folders.cpp)
list(TRANSFORM basicSources PREPEND tests/support/)
add_library(test_basics OBJECT ${basicSources})
target_include_directories(test_basics PUBLIC tests)
target_link_libraries(test_basics PUBLIC vorpex_engine GTest::gmock)
set_property(SOURCE tests/support/Folders.cpp PROPERTY COMPILE_DEFINITIONS
    VORPEX_SOURCE_DIR="${CMAKE_SOURCE_DIR}" VORPEX_BUILD_DIR="${CMAKE_BINARY_DIR}")

file(GLOB_RECURSE supportSources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS tests/support/*.cpp)
list(REMOVE_ITEM supportSources ${basicSources} tests/support/TestMain.cpp)
# Helpers that need the game stay out of the batches, so that the sample's tests link without them.
set(gameSupportSources tests/support/ToolStage.cpp)
list(REMOVE_ITEM supportSources ${gameSupportSources})
vorpex_batches(supportSources ${supportSources})
add_library(test_support STATIC ${supportSources} ${gameSupportSources})
target_include_directories(test_support PUBLIC tests)
target_link_libraries(test_support PUBLIC vorpex_framework GTest::gmock)

add_library(test_main OBJECT tests/support/TestMain.cpp)
target_link_libraries(test_main PRIVATE test_basics)
foreach(library test_basics test_support test_main)
    target_compile_options(${library} PRIVATE -O0)
endforeach()

# One test program for each layer's folder: tests/game/board and all below it become game_board_tests.
file(GLOB_RECURSE testSources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS tests/*.cpp)
list(FILTER testSources EXCLUDE REGEX "^tests/support/")
set(testPrograms)
foreach(source IN LISTS testSources)
    string(REGEX MATCH "^tests/([^/]+(/[^/]+)?)/" folder ${source})
    string(REPLACE "/" "_" program ${CMAKE_MATCH_1}_tests)
    list(APPEND testPrograms ${program})
    list(APPEND sourcesOf_${program} ${source})
endforeach()
list(REMOVE_DUPLICATES testPrograms)

foreach(program IN LISTS testPrograms)
    vorpex_batches(sources ${sourcesOf_${program}})
    add_executable(${program} ${sources})
    target_link_libraries(${program} PRIVATE test_main test_basics)
    # The rules of the board and the level generator link without a scene, the sample without the game.
    if(program MATCHES "^tools_(analysis|files|generator|maker)_")
        target_link_libraries(${program} PRIVATE vorpex_generator)
    elseif(program MATCHES "^samples_")
        target_link_libraries(${program} PRIVATE test_support vorpex_sample_all)
    elseif(NOT program MATCHES "^(engine|platform_base|core_containers)_")
        target_link_libraries(${program} PRIVATE test_support vorpex_all)
    endif()
    # Optimising the tests' own code takes far longer than it saves.
    target_compile_options(${program} PRIVATE -O0)
    gtest_discover_tests(${program} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 600)
endforeach()
add_dependencies(play_tests vorpex) # some start the real program

# Each bench/*.cpp is a program of its own. Those in bench/generator link without a scene.
file(GLOB benches CONFIGURE_DEPENDS bench/*.cpp bench/generator/*.cpp)
foreach(source IN LISTS benches)
    get_filename_component(name ${source} NAME_WE)
    add_executable(${name} EXCLUDE_FROM_ALL ${source})
    target_link_libraries(${name} PRIVATE test_basics benchmark::benchmark)
    if(source MATCHES "/bench/generator/")
        target_link_libraries(${name} PRIVATE vorpex_generator)
    else()
        target_link_libraries(${name} PRIVATE test_support vorpex_all)
    endif()
    list(APPEND benchTargets ${name})
endforeach()
add_custom_target(benches DEPENDS ${benchTargets})
