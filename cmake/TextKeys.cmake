# The list of text keys becomes the rows of the LocKey enumeration: each key's number follows from its name.
set(textKeyList ${CMAKE_SOURCE_DIR}/src/core/localization/LocKeys.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${textKeyList})
file(STRINGS ${textKeyList} textKeys)
set(textKeyRows "")
foreach(key IN LISTS textKeys)
    # The first four bytes of the name's MD5 digest, read as a little-endian signed number.
    string(MD5 digest ${key})
    string(REGEX REPLACE "^(..)(..)(..)(..).*" "\\4\\3\\2\\1" word ${digest})
    math(EXPR number "((0x${word} + 0x80000000) & 0xFFFFFFFF) - 0x80000000")
    string(APPEND textKeyRows "LOC_KEY(${key}, ${number})\n")
endforeach()
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/generated/LocKeyRows.inc CONTENT "${textKeyRows}" @ONLY)
target_include_directories(vorpex_core PUBLIC ${CMAKE_BINARY_DIR}/generated)
