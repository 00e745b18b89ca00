/*
 * Asks OpenGL for the largest texture side, or answers 2048 while no device is open.
 */
#include "platform/draw/DeviceLimits.h"

#include "platform/draw/OpenGl.h"
#include "platform/draw/RenderDevice.h"

namespace vorpex
{

int LargestTextureSide()
{
    int largest = 2048;
    if (RenderDevice::IsOpen())
        glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    return largest;
}

} // namespace vorpex
