// The few programs that everything is drawn with.
#pragma once

#include "platform/draw/MaterialLook.h"

#include <vector>

namespace vorpex
{

struct Shader {
    unsigned program = 0;
    int clipX = -1; // world to clip space, one row each
    int clipY = -1;
    int values = -1;
};

/// One for each ShaderProgram; a program of 0 and a message where the driver refuses.
std::vector<Shader> BuildShaders();

} // namespace vorpex
