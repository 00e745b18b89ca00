/*
 * Loads the real sound and music assets and checks which list or song each occasion picks. For
 * sounds, the test looks at the clips: it unloads those of the expected list, plays, and sees
 * whether one was loaded again. Music is checked through the paths of the songs handed out, so
 * nothing has to be heard. The last test builds its own small provider to check the taking of
 * turns.
 */
#include "game/audio/BubbleAudioHooks.h"

#include "core/audio/KESAudioManager.h"
#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/bubbles/ObstacleBubbles.h"
#include "engine/bubbles/SpecialBubbles.h"
#include "framework/audio/DOVMusicProvider.h"
#include "game/audio/BubbleMusicProvider.h"
#include "platform/base/Log.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/World.h"

#include <gtest/gtest.h>

#include <set>

namespace vorpex
{
namespace
{

// Wraps the effector in a basic bubble, so that any difference in sound comes from the effector
// and not from the bubble.
template <class Effector> BubblePtr Covered(std::shared_ptr<Effector> effector)
{
    auto bubble = std::make_shared<BubbleBasic>();
    bubble->effectors.push_back(std::move(effector));
    return bubble;
}

TEST(BubbleAudioHooks, EachBubbleAndShotHasItsSound)
{
    World world;
    // Created before any sound is played, and used to silence each example before the next.
    auto& manager = SceneObject::Create("Audio").AddComponent<KESAudioManager>();
    LogCapture log;
    const auto sounds = AssetLibrary::Shared().Load<BubbleAudioHooks>("audio/sounds");
    ASSERT_TRUE(sounds);
    EXPECT_EQ(log.Text(), "") << "every clip is there";

    using Sounds = BubbleAudioHooks;
    const auto radius = std::make_shared<BubbleSpecialRadius>();
    const auto iron = std::make_shared<BubbleObstacleIron>();
    const auto heavy = Covered(std::make_shared<BubbleEffectorHeavyArmor>());
    const auto openLid = Covered(std::make_shared<BubbleEffectorBoolean>(false));
    const auto firefly = Covered(std::make_shared<BubbleEffectorFirefly>());
    const BubblePtr basic = std::make_shared<BubbleBasic>();
    // Pairs a call with the list it has to draw from. A null bubble is allowed: popping it uses
    // the default sounds, but dropping it uses the special ones. A lid or a firefly does not
    // change the sound of a hit, while heavy armour does.
    const struct {
        const char* what;
        std::function<void()> play;
        KESAudioHookArray Sounds::* list;
    } examples[] = {
        {"pop", [&] { sounds->PlayPopSound(basic.get()); }, &Sounds::defaultPopSounds},
        {"pop special", [&] { sounds->PlayPopSound(radius.get()); }, &Sounds::radiusExplosionSounds},
        {"pop nothing", [&] { sounds->PlayPopSound(nullptr); }, &Sounds::defaultPopSounds},
        {"drop", [&] { sounds->PlayDropPopSound(basic.get()); }, &Sounds::defaultPopSounds},
        {"drop iron", [&] { sounds->PlayDropPopSound(iron.get()); }, &Sounds::ironDropPopSounds},
        {"drop armour", [&] { sounds->PlayDropPopSound(heavy.get()); }, &Sounds::heavyArmorDropPopSounds},
        {"drop nothing", [&] { sounds->PlayDropPopSound(nullptr); }, &Sounds::specialDropPopSounds},
        {"hit", [&] { sounds->PlayBubbleImpactSound(basic.get()); }, &Sounds::basicBubbleImpactSounds},
        {"hit armour", [&] { sounds->PlayBubbleImpactSound(heavy.get()); }, &Sounds::heavyArmorImpactSounds},
        {"hit a lid", [&] { sounds->PlayBubbleImpactSound(openLid.get()); },
         &Sounds::basicBubbleImpactSounds},
        {"hit a firefly", [&] { sounds->PlayBubbleImpactSound(firefly.get()); },
         &Sounds::basicBubbleImpactSounds},
        {"hit special", [&] { sounds->PlayBubbleImpactSound(radius.get()); },
         &Sounds::specialBubbleImpactSounds},
        {"laser lands", [&] { sounds->PlayBulletLandSound(BulletBubbleType::Laser); },
         &Sounds::laserPowerUpHitSounds},
        {"armour breaks",
         [&] {
             // The action carries the bubble and the effector being removed, and the effector is
             // what picks the sound of breaking.
             sounds->PlayEffectorRemovedSound(BoardActionBubbleEffectorRemove(heavy, heavy->effectors[0]));
         },
         &Sounds::heavyArmorBreakSounds},
    };
    for (const auto& example : examples) {
        // The list is a pointer to a member, so it is applied to the loaded asset here. All its
        // clips are unloaded first, so that one found loaded afterwards must come from this
        // example.
        KESAudioHookArray& list = (*sounds).*example.list;
        for (KESAudioHook& hook : list.hooks)
            hook.UnloadClip();
        example.play();
        EXPECT_TRUE(std::any_of(list.hooks.begin(), list.hooks.end(), [](const KESAudioHook& hook) {
            return hook.IsClipLoaded();
        })) << example.what;
        manager.StopAllAudio();
    }
    // These two calls have no expected list. They only have to get through without a crash.
    sounds->PlayBulletLandSound(BulletBubbleType::Basic);
    sounds->PlayPowerUpGainChargeSound(BulletBubbleType::Rainbow);
}

TEST(BubbleMusicProvider, EachModeHasItsSongs)
{
    LogCapture log;
    const auto music = AssetLibrary::Shared().Load<BubbleMusicProvider>("audio/music");
    ASSERT_TRUE(music);
    music->Init();
    // Init already leaves the music in this mode, so choosing it again reports no change. The two
    // switches further down do change it and return true.
    EXPECT_FALSE(music->SetMusicProvider(BubbleMusicMode::GameplayNormal));
    std::set<std::string> songsOfLevels;
    // A hundred draws make it all but certain that each of the three songs turns up, while the set
    // drops the repeats. A song from another mode would show up as an extra entry.
    for (int i = 0; i < 100; ++i)
        songsOfLevels.insert(music->GetNextSong()->AssetPath());
    EXPECT_EQ(songsOfLevels, (std::set<std::string>{"music/carousel", "music/garden", "music/lanterns"}));
    EXPECT_TRUE(music->SetMusicProvider(BubbleMusicMode::GameplayChallenge));
    EXPECT_EQ(music->GetNextSong()->AssetPath(), "music/embers");
    EXPECT_TRUE(music->SetMusicProvider(BubbleMusicMode::SagaMap));
    EXPECT_EQ(music->GetNextSong()->AssetPath(), "music/meadow");
    EXPECT_EQ(log.Text(), "");
}

TEST(DOVMusicProvider, TakesPhrasesAndBridgesInTurnsWithoutRepeats)
{
    const auto piece = [](const char* clip, int weight) {
        return DOVWeightedAudioHook{DOVAudioHook(AssetLibrary::Shared().Load<AudioClip>(clip)), weight};
    };
    DOVMusicProvider provider;
    // With both lists empty there is nothing to choose, and the answer is null.
    EXPECT_EQ(provider.GetNextSong(), nullptr);
    // Only two phrases, with weights of 3 and 1. As no phrase may follow itself, they have to
    // alternate in spite of the weights.
    provider.phraseList = {piece("bubbles/pop1", 3), piece("bubbles/pop2", 1)};
    provider.bridgeList = {piece("bubbles/swap", 1)};
    std::string lastPhrase;
    for (int i = 0; i < 10; ++i) {
        const std::string phrase = provider.GetNextSong()->AssetPath();
        EXPECT_TRUE(phrase.starts_with("bubbles/pop"));
        EXPECT_NE(phrase, lastPhrase);
        lastPhrase = phrase;
        // Each round takes two songs, a phrase and then a bridge. The ban on repeats holds between
        // phrases only, since the single bridge comes back every time.
        EXPECT_EQ(provider.GetNextSong()->AssetPath(), "bubbles/swap");
    }
}

} // namespace
} // namespace vorpex
