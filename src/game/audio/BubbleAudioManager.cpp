/*
 * Decides whether sounds may play, keeps a unique hook from playing over itself, and hands update
 * calls and settings changes on to the music manager. OnCreated subscribes to the settings.
 * PlayUniqueAudioHook and the callback it gives to PlayAudioHook share the list of hooks that
 * still play.
 */
#include "game/audio/BubbleAudioManager.h"

#include "game/audio/BubbleMusicManager.h"
#include "game/session/BubbleUserSettings.h"
#include "platform/base/Ranges.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_COMPONENT(BubbleAudioManager);

void BubbleAudioManager::OnCreated()
{
    DOVAudioManager::OnCreated();
    BubbleUserSettings::instance().onAudioSettingsChanged +=
        Bind<&BubbleAudioManager::HandleAudioSettingsChanged>(*this);
}

bool BubbleAudioManager::isAudioEnabled() const
{
    return BubbleUserSettings::instance().areSoundsEnabled;
}

void BubbleAudioManager::PlayUniqueAudioHook(DOVAudioHook& audioHook)
{
    const DOVAudioHook* const hook = &audioHook;
    if (Contains(activeUniqueAudioHooks, hook))
        return;
    // Listed before it plays, so that a callback that came at once would still find the entry to
    // erase. Listed afterwards, the hook would stay in the list and be silent from then on.
    activeUniqueAudioHooks.push_back(hook);
    PlayAudioHook(&audioHook, {*this, [this, hook] { std::erase(activeUniqueAudioHooks, hook); }});
}

void BubbleAudioManager::HandleAudioSettingsChanged()
{
    if (const Ref<BubbleMusicManager> music = BubbleMusicManager::gameInstance())
        music->HandleAudioSettingsChanged();
}

void BubbleAudioManager::DoFirstUpdate()
{
    DOVAudioManager::DoFirstUpdate();
    if (KESMusicManager::instance)
        KESMusicManager::instance->DoFirstUpdate();
}

void BubbleAudioManager::DoUpdate(const KESTimeVals& timeVals)
{
    DOVAudioManager::DoUpdate(timeVals);
    if (KESMusicManager::instance)
        KESMusicManager::instance->DoUpdate(timeVals);
}

void BubbleAudioManager::Describe(FieldVisitor& fields)
{
    DOVAudioManager::Describe(fields);
    fields.Required("audioHooks", _audioHooks);
}

} // namespace vorpex
