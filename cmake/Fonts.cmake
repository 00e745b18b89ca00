# Font files come from the system's packages; copies beside the other built assets keep the program's
# data together.
set(fontFiles
    /usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf
    /usr/share/fonts/opentype/cantarell/Cantarell-ExtraBold.otf
    /usr/share/fonts/opentype/cantarell/Cantarell-Regular.otf
    /usr/share/fonts/truetype/motoya-l-maruberi/MTLmr3m.ttf
    /usr/share/fonts/truetype/woowa-bm/BMJUA_ttf.ttf
    /usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc)
# An installed copy takes their licences along.
set(fontPackages fonts-comfortaa fonts-cantarell fonts-motoya-l-maruberi fonts-woowa-bm fonts-noto-cjk)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/assets/fonts)
foreach(font IN LISTS fontFiles)
    # Debian 13 has Cantarell's weights in one file, of which assets/fonts/*.json choose theirs.
    string(REGEX REPLACE "Cantarell-.*" "Cantarell-VF.otf" allWeights ${font})
    cmake_path(GET font FILENAME name)
    if(NOT EXISTS ${font} AND EXISTS ${allWeights})
        set(font ${allWeights})
    endif()
    if(EXISTS ${font})
        file(COPY_FILE ${font} ${CMAKE_BINARY_DIR}/assets/fonts/${name} ONLY_IF_DIFFERENT)
    else()
        message(WARNING "${font} is missing; scripts/install-packages installs it. Its texts use another font.")
    endif()
endforeach()

