/*
 * Names the audio classes for headers that need no definitions.
 */
#pragma once

namespace vorpex
{

class KESAudioHook;
class KESAudioHookSet;
class KESAudioManager;
class KESAudioRequest;
class KESMusicManager;
class KESMusicProviderBaseSO;

} // namespace vorpex
