# Test programs and benchmarks.
enable_testing()
include(GoogleTest)

# What tests and benchmarks share. An archive of single files, so that a program links only the helpers that it
# uses, and needs only their layers.
file(GLOB_RECURSE supportSources CONFIGURE_DEPENDS tests/support/*.cpp)
list(FILTER supportSources EXCLUDE REGEX "/(Folders|TestMain)\\.cpp$")
add_library(test_support STATIC ${supportSources})
target_include_directories(test_support PUBLIC tests src ${CMAKE_BINARY_DIR}/generated PRIVATE ${SDL_INCLUDE_DIRS})
target_compile_options(test_support PRIVATE -O0)

# Linked whether used or not: it sets the environment before `main` begins.
add_library(test_folders OBJECT tests/support/Folders.cpp)
target_link_libraries(test_folders PUBLIC test_support)
target_compile_definitions(test_folders PRIVATE
    VORPEX_SOURCE_DIR="${CMAKE_SOURCE_DIR}" VORPEX_BUILD_DIR="${CMAKE_BINARY_DIR}")

add_library(test_main OBJECT tests/support/TestMain.cpp)
target_link_libraries(test_main PUBLIC test_support GTest::gmock)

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
    target_link_libraries(${program} PRIVATE test_main test_folders)
    # The rules of the board link without a scene.
    if(program MATCHES "^(engine|platform_base|core_containers)_")
        target_link_libraries(${program} PRIVATE vorpex_engine)
    else()
        target_link_libraries(${program} PRIVATE vorpex_all)
    endif()
    # Optimising the tests' own code takes far longer than it saves.
    target_compile_options(${program} PRIVATE -O0)
    gtest_discover_tests(${program} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 600)
endforeach()
add_dependencies(play_tests vorpex) # some start the real program

# Each bench/*.cpp is a program of its own.
file(GLOB benches CONFIGURE_DEPENDS bench/*.cpp)
foreach(source IN LISTS benches)
    get_filename_component(name ${source} NAME_WE)
    add_executable(${name} EXCLUDE_FROM_ALL ${source})
    target_link_libraries(${name} PRIVATE test_folders vorpex_all GTest::gtest benchmark::benchmark)
    list(APPEND benchTargets ${name})
endforeach()
add_custom_target(benches DEPENDS ${benchTargets})
