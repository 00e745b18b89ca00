# A program finds its data beside itself (src/platform/base/AssetFiles.h).

# In the build folder, `assets` has what the build makes. Links lead to the rest, so that an edit counts at the
# next start, and the design tools write to the checkout.
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/assets ${CMAKE_BINARY_DIR}/source-assets SYMBOLIC)

# `cmake --install build/release --prefix FOLDER` joins both in one folder, which can be moved anywhere.
if(CMAKE_INSTALL_PREFIX_INITIALIZED_TO_DEFAULT) # it has no bin and share, so it doesn't belong in /usr/local
    set_property(CACHE CMAKE_INSTALL_PREFIX PROPERTY VALUE ${CMAKE_BINARY_DIR}/installed)
endif()
set(CMAKE_INSTALL_MESSAGE NEVER) # two thousand lines
install(TARGETS vorpex DESTINATION .)
install(DIRECTORY ${CMAKE_BINARY_DIR}/assets DESTINATION . PATTERN picture-cache EXCLUDE PATTERN made EXCLUDE)
# Drawings and the sounds' recipes are only the build's input.
install(DIRECTORY assets DESTINATION . REGEX "/assets/(art|sounds)$" EXCLUDE)
foreach(package IN LISTS fontPackages)
    install(FILES /usr/share/doc/${package}/copyright DESTINATION assets/fonts RENAME ${package}.txt OPTIONAL)
endforeach()
