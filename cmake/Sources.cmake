# How folders become libraries and programs. Nothing lists files: a new source only has to be there.

# Most of a source's compile time goes into its headers, so the sources of a folder are compiled together,
# up to twelve at a time. Names that are private to a source must therefore be unique in its folder.
# CMake's own unity builds aren't used: their batches hold absolute paths, which the compiler cache can't share
# between checkouts, and one new file changes all batches after it.
function(vorpex_batches result)
    if(NOT VORPEX_BATCHES)
        set(${result} ${ARGN} PARENT_SCOPE)
        return()
    endif()
    set(folders)
    foreach(source IN LISTS ARGN)
        cmake_path(GET source PARENT_PATH folder)
        list(APPEND folders ${folder})
        list(APPEND sourcesOf_${folder} ${source})
    endforeach()
    list(REMOVE_DUPLICATES folders)

    set(batches)
    foreach(folder IN LISTS folders)
        list(LENGTH sourcesOf_${folder} count)
        math(EXPR batchCount "(${count} + 11) / 12")
        math(EXPR batchSize "(${count} + ${batchCount} - 1) / ${batchCount}")
        foreach(number RANGE 1 ${batchCount})
            math(EXPR first "(${number} - 1) * ${batchSize}")
            list(SUBLIST sourcesOf_${folder} ${first} ${batchSize} lines)
            list(TRANSFORM lines REPLACE "^(.+)$" "#include \"\\1\"\n")
            list(JOIN lines "" content)
            set(batch ${CMAKE_BINARY_DIR}/batches/${folder}/${number}.cpp)
            file(CONFIGURE OUTPUT ${batch} CONTENT "${content}" @ONLY)
            list(APPEND batches ${batch})
        endforeach()
    endforeach()
    set(${result} ${batches} PARENT_SCOPE)
endfunction()

if(VORPEX_BATCHES)
    # In a batch every source is an included file, where GCC warns of classes with members of private types.
    add_compile_options(-iquote ${CMAKE_SOURCE_DIR} -Wno-subobject-linkage)
endif()

function(vorpex_library name)
    cmake_parse_arguments(PARSE_ARGV 1 lib "" "" "FOLDERS;EXCEPT;LINK")
    list(TRANSFORM lib_FOLDERS APPEND /*.cpp)
    file(GLOB_RECURSE sources RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${lib_FOLDERS})
    foreach(folder IN LISTS lib_EXCEPT)
        list(FILTER sources EXCLUDE REGEX "^${folder}(/|$)")
    endforeach()
    vorpex_batches(sources ${sources})
    # A layer that has no sources yet still links.
    file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
    add_library(${name} STATIC ${sources} ${CMAKE_BINARY_DIR}/empty.cpp)
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${lib_LINK})
endfunction()

# Pictures, fonts and sounds that the build makes.
add_custom_target(vorpex_assets)

# Linking `name` links the given layers whole, and builds the assets.
function(vorpex_whole_layers name)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARGN})
    foreach(layer IN LISTS ARGN)
        target_link_options(${name} INTERFACE
            "SHELL:-Wl,--whole-archive \"$<TARGET_FILE:${layer}>\" -Wl,--no-whole-archive")
    endforeach()
    add_dependencies(${name} vorpex_assets)
endfunction()

# One more game on the frameworks. `folder` has its main.cpp, all its other sources, and its data in `assets`;
# cmake/Tests.cmake makes all_NAME_tests of tests/`folder`.
function(vorpex_game name folder)
    if(folder MATCHES "[_/]")
        message(FATAL_ERROR "${folder}: a game's folder has neither an underscore nor a folder around it.")
    endif()
    # Whatever links the game finds its data: this source is part of it.
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${folder}/assets ${CMAKE_BINARY_DIR}/${name}-assets SYMBOLIC)
    set(assetsSource ${CMAKE_BINARY_DIR}/${name}-assets.cpp)
    file(CONFIGURE OUTPUT ${assetsSource} CONTENT [[
#include "platform/base/AssetFiles.h"
static const bool isFolderAdded =
    (vorpex::AddAssetFolder(vorpex::ProgramFolder() / "@name@-assets"), true);
]] @ONLY)
    vorpex_library(vorpex_${name} FOLDERS ${folder} EXCEPT ${folder}/main.cpp LINK vorpex_framework)
    target_sources(vorpex_${name} PRIVATE ${assetsSource})
    target_include_directories(vorpex_${name} PUBLIC ${CMAKE_SOURCE_DIR})
    vorpex_whole_layers(vorpex_${name}_all ${frameworkLayers} vorpex_${name})
    add_executable(${name} ${folder}/main.cpp)
    target_link_libraries(${name} PRIVATE vorpex_${name}_all)

    set(games ${games} ${name} PARENT_SCOPE)
    set(gameIn_${folder} ${name} PARENT_SCOPE)
    set(librariesOf_${name} test_support vorpex_${name}_all PARENT_SCOPE)
endfunction()
