# The drawings in assets/art become atlases in the build folder's assets/pictures.
find_program(RSVG_CONVERT rsvg-convert REQUIRED)
file(GLOB_RECURSE drawings CONFIGURE_DEPENDS assets/art/*.svg)
set(pictures ${CMAKE_BINARY_DIR}/assets/pictures)
add_custom_command(OUTPUT ${pictures}/pictures.json
    COMMAND ${CMAKE_SOURCE_DIR}/scripts/render-pictures ${CMAKE_SOURCE_DIR}/assets/art ${pictures}
    DEPENDS ${drawings} assets/art/pictures.json scripts/render-pictures
    COMMENT "Rendering pictures" VERBATIM)
add_custom_target(pictures ALL DEPENDS ${pictures}/pictures.json)
add_dependencies(vorpex_assets pictures)
