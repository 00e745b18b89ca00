# Test programs and benchmarks.
enable_testing()
include(GoogleTest)

add_library(test_support OBJECT tests/support/Folders.cpp tests/support/BoardPicture.cpp)
target_include_directories(test_support PUBLIC tests PRIVATE src)
set_property(SOURCE tests/support/Folders.cpp PROPERTY COMPILE_DEFINITIONS
    VORPEX_SOURCE_DIR="${CMAKE_SOURCE_DIR}" VORPEX_BUILD_DIR="${CMAKE_BINARY_DIR}")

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
    # The rules of the board link without a scene.
    if(program MATCHES "^(engine|platform_base|core_containers)_")
        target_link_libraries(${program} PRIVATE vorpex_engine)
    else()
        target_link_libraries(${program} PRIVATE vorpex_all)
    endif()
    target_link_libraries(${program} PRIVATE test_support GTest::gmock GTest::gtest_main)
    # Optimising the tests' own code takes far longer than it saves.
    target_compile_options(${program} PRIVATE -O0)
    gtest_discover_tests(${program} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 PROPERTIES TIMEOUT 600)
endforeach()

# Each bench/*.cpp is a program of its own.
file(GLOB benches CONFIGURE_DEPENDS bench/*.cpp)
foreach(source IN LISTS benches)
    get_filename_component(name ${source} NAME_WE)
    add_executable(${name} EXCLUDE_FROM_ALL ${source})
    target_link_libraries(${name} PRIVATE vorpex_all test_support GTest::gtest benchmark::benchmark)
    list(APPEND benchTargets ${name})
endforeach()
add_custom_target(benches DEPENDS ${benchTargets})
