/*
 * Builds a thread's host when that thread first asks for it.
 */
#include "engine/EngineHost.h"

namespace vorpex
{

EngineHost& EngineHost::Current()
{
    thread_local EngineHost host;
    return host;
}

} // namespace vorpex
