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

# The tests of a folder are compiled once and linked twice. tests/game/board and all below it are the program
# game_board_tests, made on demand. What runs everything is one program for each set of layers: with the
# sanitizers a program that holds the game takes 300 MB, and sixty of them fill a disk.
function(vorpex_test_program name layers)
    add_executable(${name} ${ARGN})
    target_link_libraries(${name} PRIVATE test_main test_basics ${librariesOf_${layers}})
endfunction()

# The rules of the board and the level generator link without a scene, the sample without the game.
set(librariesOf_engine vorpex_generator)
set(librariesOf_sample test_support vorpex_sample_all)
set(librariesOf_game test_support vorpex_all)

file(GLOB_RECURSE testSources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS tests/*.cpp)
list(FILTER testSources EXCLUDE REGEX "^tests/support/")
set(testFolders)
foreach(source IN LISTS testSources)
    string(REGEX MATCH "^tests/(samples|[^/]+(/[^/]+)?)/" folder ${source})
    string(REPLACE "/" "_" folder ${CMAKE_MATCH_1})
    list(APPEND testFolders ${folder})
    list(APPEND sourcesOf_${folder} ${source})
endforeach()
list(REMOVE_DUPLICATES testFolders)

foreach(folder IN LISTS testFolders)
    if(folder MATCHES "^(engine|platform_base|core_containers|tools_(analysis|files|generator|maker))")
        set(layers engine)
    elseif(folder MATCHES "^(samples|framework_(weekly|daily|leagues))")
        set(layers sample)
    else()
        set(layers game)
    endif()
    vorpex_batches(sources ${sourcesOf_${folder}})
    add_library(${folder}_objects OBJECT ${sources})
    target_link_libraries(${folder}_objects PRIVATE test_basics)
    if(NOT layers STREQUAL engine)
        target_link_libraries(${folder}_objects PRIVATE test_support)
    endif()
    if(layers STREQUAL sample)
        target_include_directories(${folder}_objects PRIVATE ${CMAKE_SOURCE_DIR})
    endif()
    # Optimising the tests' own code takes far longer than it saves.
    target_compile_options(${folder}_objects PRIVATE -O0)
    vorpex_test_program(${folder}_tests ${layers} EXCLUDE_FROM_ALL $<TARGET_OBJECTS:${folder}_objects>)
    list(APPEND objectsOf_${layers} $<TARGET_OBJECTS:${folder}_objects>)
endforeach()

foreach(layers engine sample game)
    vorpex_test_program(all_${layers}_tests ${layers} ${objectsOf_${layers}})
    gtest_discover_tests(all_${layers}_tests DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 600)
endforeach()
add_dependencies(play_tests vorpex) # some start the real program
add_dependencies(all_game_tests vorpex)

# Each bench/*.cpp is a program of its own. Those in bench/generator link without a scene, those in
# bench/samples with the sample in place of the game.
file(GLOB_RECURSE benches CONFIGURE_DEPENDS bench/*.cpp)
list(FILTER benches EXCLUDE REGEX "/bench/(restless|survey)/")
foreach(source IN LISTS benches)
    get_filename_component(name ${source} NAME_WE)
    add_executable(${name} EXCLUDE_FROM_ALL ${source})
    target_link_libraries(${name} PRIVATE test_basics benchmark::benchmark)
    if(source MATCHES "/bench/generator/")
        target_link_libraries(${name} PRIVATE vorpex_generator)
    elseif(source MATCHES "/bench/samples/")
        target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
        target_link_libraries(${name} PRIVATE ${librariesOf_sample})
    else()
        target_link_libraries(${name} PRIVATE test_support vorpex_all)
    endif()
    list(APPEND benchTargets ${name})
endforeach()
add_custom_target(benches DEPENDS ${benchTargets})

target_sources(EventMapBench PRIVATE tests/samples/SampleStage.cpp)

# The surveys of all screens share bench/survey, and open the popups as their tests do.
add_library(survey OBJECT EXCLUDE_FROM_ALL bench/survey/ScreenSurvey.cpp)
target_link_libraries(survey PRIVATE test_support)
target_include_directories(survey PUBLIC bench)
target_link_libraries(EveryScreen PRIVATE survey)
target_link_libraries(EverySampleScreen PRIVATE survey)
target_sources(EverySampleScreen PRIVATE $<TARGET_OBJECTS:samples_objects>)
file(GLOB popupOpeners RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS tests/game/popups/openers/*.cpp)
vorpex_batches(popupOpeners ${popupOpeners})
target_sources(EveryScreen PRIVATE ${popupOpeners})

# The restless players share bench/restless. Their first case is a test.
file(GLOB restlessSources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS bench/restless/*.cpp)
file(GLOB restlessGameSources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS bench/restless/game/*.cpp)
vorpex_batches(restlessGameSources ${restlessGameSources})
target_sources(RestlessPlayer PRIVATE ${restlessGameSources})
vorpex_batches(restlessSources ${restlessSources})
add_library(restless OBJECT ${restlessSources})
target_link_libraries(restless PRIVATE test_support)
target_include_directories(restless PUBLIC bench)
foreach(name RestlessPlayer RestlessSample)
    target_link_libraries(${name} PRIVATE restless)
    set_target_properties(${name} PROPERTIES EXCLUDE_FROM_ALL OFF)
    add_test(NAME ${name} COMMAND ${name} 1)
    set_tests_properties(${name} PROPERTIES TIMEOUT 600)
endforeach()
