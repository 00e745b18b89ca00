// The few programs that everything is drawn with.
#pragma once

#include "platform/draw/MaterialLook.h"

namespace vorpex
{

struct Shader {
    unsigned program = 0;
    int clipX = -1; // world to clip space, one row each
    int clipY = -1;
    int values = -1;
};

/// Compiles and links; a program of 0 and a message when the driver refuses.
Shader BuildShader(ShaderProgram program);

} // namespace vorpex
