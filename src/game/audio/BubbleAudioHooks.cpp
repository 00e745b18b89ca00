/*
 * Turns events of play into sounds: a bubble, an overlay, a shot type or a level flag selects a
 * member of the catalogue, which is then played. The choices are tables of pointers to members, so
 * they hold no sounds themselves and work for whichever catalogue the method is called on. Bubbles
 * and overlays are matched by their dynamic type, shots by their enum value. The one piece of
 * state is popsOfShot: a launch sets it to zero, and each pop with the default list raises it, so
 * launches must be reported here for the pops to start low again. Describe hands the fields to a
 * visitor.
 */
#include "game/audio/BubbleAudioHooks.h"

#include "engine/actions/BoardActions.h"
#include "engine/bubbles/BubbleEffector.h"
#include "engine/bubbles/BulletBubble.h"
#include "engine/bubbles/ObstacleBubbles.h"
#include "engine/bubbles/SpecialBubbles.h"
#include "engine/level/BubbleBoard.h"
#include "framework/audio/DOVAudioManager.h"
#include "platform/scene/Describe.h"

namespace vorpex
{

VORPEX_DATA_ASSET(BubbleAudioHooks);

namespace
{

using Hook = DOVAudioHook BubbleAudioHooks::*;
using List = KESAudioHookArray BubbleAudioHooks::*;

/// A kind of bubble or overlay and its sounds.
template <class Base> struct KindSounds {
    // A plain function pointer, so that the tables can be constexpr; a row may also use a lambda
    // without captures for a finer test.
    bool (*isOfKind)(const Base&);
    List sounds;
};
// True for classes derived from Kind as well, which makes the order of rows matter in Find.
template <class Kind, class Base> bool Is(const Base& model)
{
    return dynamic_cast<const Kind*>(&model) != nullptr;
}
// Makes a row for a table of bubbles; Over does the same for overlays. The base class is fixed, so
// rows of the two sorts can't be mixed in one table.
template <class Kind> constexpr KindSounds<Bubble> For(List sounds)
{
    return {&Is<Kind, Bubble>, sounds};
}
template <class Kind> constexpr KindSounds<BubbleEffector> Over(List sounds)
{
    return {&Is<Kind, BubbleEffector>, sounds};
}

// The first row that fits wins, so a row for a base class hides later rows for classes derived
// from it. Without a fit the caller's fallback is returned, which may be null; then the caller
// must test it before use.
template <class Base, std::size_t Count>
List Find(const KindSounds<Base> (&rows)[Count], const Base& model, List otherwise)
{
    for (const auto& row : rows)
        if (row.isOfKind(model))
            return row.sounds;
    return otherwise;
}

/// The lowest overlay decides; null for a bare bubble.
const BubbleEffector* FirstEffector(const Bubble& bubble)
{
    // Only the front entry is looked at. Further overlays on the same bubble have no influence on
    // the sound.
    return bubble.effectors.empty() ? nullptr : bubble.effectors.front().get();
}

// The sounds of one shot type at its four moments. A null member means silence at that moment, and
// the Play methods test for it before they use the pointer.
struct ShotSounds {
    BulletBubbleType type;
    Hook launched;
    List landed;
    Hook charged;
    Hook selected;
};

const ShotSounds& SoundsOf(BulletBubbleType type)
{
    using Sounds = BubbleAudioHooks;
    // Static, since a reference to a row is returned. Types that share bubbleLaunchSound differ in
    // what follows: Basic has nothing more, while Rainbow has sounds for landing and selection.
    static constexpr ShotSounds SHOTS[] = {
        {BulletBubbleType::Basic, &Sounds::bubbleLaunchSound, nullptr, nullptr, nullptr},
        {BulletBubbleType::Radius, &Sounds::radiusPowerUpLaunchSound, &Sounds::radiusPowerUpHitSounds,
         &Sounds::radiusPowerUpGainChargeSound, &Sounds::radiusPowerUpSelectSound},
        {BulletBubbleType::PaintBomb, &Sounds::bubbleLaunchSound, nullptr, nullptr, nullptr},
        {BulletBubbleType::Sideways, &Sounds::bubbleLaunchSound, &Sounds::horizontalPowerUpHitSounds, nullptr,
         &Sounds::horizontalPowerUpSelectSound},
        {BulletBubbleType::Laser, &Sounds::laserPowerUpLaunchSound, &Sounds::laserPowerUpHitSounds,
         &Sounds::laserPowerUpGainChargeSound, &Sounds::laserPowerUpSelectSound},
        {BulletBubbleType::Rainbow, &Sounds::bubbleLaunchSound, &Sounds::rainbowPowerUpHitSounds, nullptr,
         &Sounds::rainbowPowerUpSelectSound},
        {BulletBubbleType::Glitter, &Sounds::bubbleLaunchSound, &Sounds::glitterPowerUpHitSounds, nullptr,
         &Sounds::glitterPowerUpSelectSound},
        {BulletBubbleType::Fireball, &Sounds::fireballPowerUpLaunchSound, nullptr, nullptr,
         &Sounds::fireballPowerUpSelectSound},
    };
    // For a type without a row. All its pointers are null, so callers need no separate check for
    // an unknown type.
    static constexpr ShotSounds NONE{};
    for (const ShotSounds& shot : SHOTS)
        if (shot.type == type)
            return shot;
    return NONE;
}

} // namespace

BubbleAudioHooks& BubbleAudioHooks::instance()
{
    // Built on the first call and kept until the program ends, so callers can hold the reference
    // and play on it without asking whether sounds exist.
    static BubbleAudioHooks silent;
    // The cast gives null if the manager's catalogue is of another class; the silent one then
    // serves as well.
    auto* catalogue = dynamic_cast<BubbleAudioHooks*>(&DOVAudioManager::Sounds());
    return catalogue ? *catalogue : silent;
}

// Special bubbles have their own lists. All others, and a null model, use the default list and so
// take part in the rising pops.
void BubbleAudioHooks::PlayPopSound(const Bubble* bubbleModel)
{
    static constexpr KindSounds<Bubble> ROWS[] = {
        For<BubbleSpecialRadius>(&BubbleAudioHooks::radiusExplosionSounds),
        For<BubbleSpecialSideways>(&BubbleAudioHooks::sidewaysZapSounds),
        For<BubbleSpecialUpward>(&BubbleAudioHooks::upwardSounds),
        For<BubbleSpecialDownward>(&BubbleAudioHooks::downwardSounds),
        For<BubbleSpecialLightning>(&BubbleAudioHooks::lightningSounds),
        For<BubbleSpecialPaintBomb>(&BubbleAudioHooks::paintBombSounds),
    };
    const List usual = &BubbleAudioHooks::defaultPopSounds;
    PlayPop(this->*(bubbleModel ? Find(ROWS, *bubbleModel, usual) : usual));
}

/// Within a shot, each ordinary pop is higher than the one before. After the highest, the upper half repeats.
void BubbleAudioHooks::PlayPop(KESAudioHookArray& sounds)
{
    // The list is recognised by its address, so it must be this object's own member and not a
    // copy. The test for zero also guards the division below: an empty list would make upperHalf
    // 0.
    const std::size_t count = sounds.hooks.size();
    if (&sounds != &defaultPopSounds || count == 0) {
        sounds.PlayNextRandom();
        return;
    }
    // Rounded up, so that a list of one sound has an upper half of one and repeats it.
    const std::size_t upperHalf = (count + 1) / 2;
    // With five sounds, upperHalf is 3. Pops 0 to 4 play steps 0 to 4; pop 5 gives 5 - 3 + 0 = 2,
    // then come 3, 4 and 2 again. The step is thus always below count.
    const std::size_t step =
        popsOfShot < count ? popsOfShot : count - upperHalf + (popsOfShot - count) % upperHalf;
    ++popsOfShot;
    sounds[step].Play();
}

// Looks at the bubble first and at its overlay second, with the overlay taking precedence on basic
// bubbles. A bare basic bubble ends at the default list and so continues the rising pops of the
// shot; the special lists leave that count alone.
void BubbleAudioHooks::PlayDropPopSound(const Bubble* bubbleModel)
{
    static constexpr KindSounds<BubbleEffector> OVERLAYS[] = {
        Over<BubbleEffectorHeavyArmor>(&BubbleAudioHooks::heavyArmorDropPopSounds),
        Over<BubbleEffectorArmor>(&BubbleAudioHooks::lightArmorDropPopSounds),
        Over<BubbleEffectorBoolean>(&BubbleAudioHooks::specialDropPopSounds),
        Over<BubbleEffectorFirefly>(&BubbleAudioHooks::fireflyDropPopSounds),
    };
    static constexpr KindSounds<Bubble> KINDS[] = {
        For<BubbleBasic>(&BubbleAudioHooks::defaultPopSounds),
        For<BubbleSpecialRadius>(&BubbleAudioHooks::radiusDropPopSounds),
        For<BubbleSpecialLightning>(&BubbleAudioHooks::lightningDropPopSounds),
        For<BubbleObstacleBlackHole>(&BubbleAudioHooks::blackHoleDropPopSounds),
        For<BubbleObstacleDiamond>(&BubbleAudioHooks::diamondDropPopSounds),
        For<BubbleObstacleIron>(&BubbleAudioHooks::ironDropPopSounds),
    };
    // Stays in force for a null model and for kinds without a row.
    List sounds = &BubbleAudioHooks::specialDropPopSounds;
    if (bubbleModel)
        sounds = Find(KINDS, *bubbleModel, sounds);
    // Overlays count on basic bubbles only: an iron bubble keeps its iron sound whatever lies on
    // it. An overlay without a row leaves the bubble's own list in place.
    if (bubbleModel && Is<BubbleBasic>(*bubbleModel))
        if (const BubbleEffector* effector = FirstEffector(*bubbleModel))
            sounds = Find(OVERLAYS, *effector, sounds);
    PlayPop(this->*sounds);
}

// Chooses like PlayDropPopSound, but always plays at random and never touches popsOfShot, so an
// impact doesn't shift the pitch of the pops after it.
void BubbleAudioHooks::PlayBubbleImpactSound(const Bubble* bubbleModel)
{
    static constexpr KindSounds<BubbleEffector> OVERLAYS[] = {
        Over<BubbleEffectorHeavyArmor>(&BubbleAudioHooks::heavyArmorImpactSounds),
        Over<BubbleEffectorArmor>(&BubbleAudioHooks::lightArmorImpactSounds),
        {[](const BubbleEffector& effector) {
             // The type alone isn't enough here: with canBeMatched false the row doesn't fit, and
             // the bubble beneath decides the sound.
             const auto* lid = dynamic_cast<const BubbleEffectorBoolean*>(&effector);
             return lid && lid->canBeMatched;
         },
         &BubbleAudioHooks::booleanClosedImpactSounds},
    };
    static constexpr KindSounds<Bubble> KINDS[] = {
        For<BubbleBasic>(&BubbleAudioHooks::basicBubbleImpactSounds),
        For<BubbleObstacleDiamond>(&BubbleAudioHooks::diamondImpactSounds),
        For<BubbleObstacleIron>(&BubbleAudioHooks::ironImpactSounds),
    };
    List sounds = &BubbleAudioHooks::specialBubbleImpactSounds;
    if (bubbleModel)
        sounds = Find(KINDS, *bubbleModel, sounds);
    if (bubbleModel && Is<BubbleBasic>(*bubbleModel)) {
        const BubbleEffector* const effector = FirstEffector(*bubbleModel);
        const List ofOverlay = effector ? Find(OVERLAYS, *effector, sounds) : sounds;
        // An overlay's list without any sounds would silence the impact, so the bubble's own list
        // is kept instead.
        if (!(this->*ofOverlay).hooks.empty())
            sounds = ofOverlay;
    }
    (this->*sounds).PlayNextRandom();
}

void BubbleAudioHooks::PlayBulletLaunchSound(BulletBubbleType bulletType)
{
    // Happens before the sound is looked up, so that a shot without a launch sound starts the pops
    // from the lowest one too.
    popsOfShot = 0;
    if (const Hook sound = SoundsOf(bulletType).launched)
        (this->*sound).Play();
}

// Types such as Basic and Fireball have no landing list and are silent here; what they strike is
// heard through PlayBubbleImpactSound.
void BubbleAudioHooks::PlayBulletLandSound(BulletBubbleType bulletType)
{
    if (const List sounds = SoundsOf(bulletType).landed)
        (this->*sounds).PlayNextRandom();
}

// Of the types in the table, Radius and Laser have a sound for this.
void BubbleAudioHooks::PlayPowerUpGainChargeSound(BulletBubbleType bulletType)
{
    if (const Hook sound = SoundsOf(bulletType).charged)
        (this->*sound).Play();
}

void BubbleAudioHooks::PlayPowerUpSelectSound(BulletBubbleType bulletType)
{
    if (const Hook sound = SoundsOf(bulletType).selected)
        (this->*sound).Play();
}

// Silent for an action without an effector and for overlays other than the two kinds of armour, as
// null is passed to Find as the fallback.
void BubbleAudioHooks::PlayEffectorRemovedSound(const BoardActionBubbleEffectorRemove& removeAction)
{
    static constexpr KindSounds<BubbleEffector> ROWS[] = {
        Over<BubbleEffectorArmor>(&BubbleAudioHooks::lightArmorBreakSounds),
        Over<BubbleEffectorHeavyArmor>(&BubbleAudioHooks::heavyArmorBreakSounds),
    };
    const List sounds = removeAction.effector ? Find(ROWS, *removeAction.effector, nullptr) : nullptr;
    if (sounds)
        (this->*sounds).PlayNextRandom();
}

// Returns the running request, so that the caller can end the sound early, as when the preview is
// skipped.
BubbleAudioHooks::Request BubbleAudioHooks::PlayLevelPreviewSoundForBoard(const BubbleBoard& board)
{
    return (board.isChallengeLevel ? challengeLevelStartSound : defaultLevelStartSound).Play();
}

BubbleAudioHooks::Request BubbleAudioHooks::PlayLevelPreviewSkipSoundForBoard(const BubbleBoard& board)
{
    return (board.isChallengeLevel ? challengeLevelPreviewSkipSound : defaultLevelPreviewSkipSound).Play();
}

BubbleAudioHooks::Request BubbleAudioHooks::PlayWinLevelShowTextSoundForBoard(const BubbleBoard& board)
{
    return (board.isChallengeLevel ? challengeLevelShowWinTextSound : defaultLevelShowWinTextSound).Play();
}

// Gives back no request. The chords are therefore stopped by their hooks in
// PlayResultsScreenDismissSound.
void BubbleAudioHooks::PlayResultsScreenAppearSound(bool isChallengeLevel)
{
    (isChallengeLevel ? challengeResultsScreenAppearSound : defaultResultsScreenAppearSound).Play();
}

/// The results' chords, of eight seconds, end with them: the next screen has its own song.
void BubbleAudioHooks::PlayResultsScreenDismissSound(bool isChallengeLevel)
{
    // Both chords are stopped, whichever kind of level it was. The hooks are found by address, so
    // dismissal must go through the same catalogue that played them. Without a manager there is
    // nothing to stop, and the dismiss sound is still requested below.
    if (KESAudioManager::instance)
        for (const auto* chords : {&defaultResultsScreenAppearSound, &challengeResultsScreenAppearSound})
            KESAudioManager::instance->StopRequestsForAudioHook(chords);
    (isChallengeLevel ? challengeResultsScreenDismissSound : defaultResultsScreenDismissSound).Play();
}

// This and the next three methods draw at random from a list, where the results screen has a
// single hook for each case.
void BubbleAudioHooks::PlayLevelStartPopupAppearSound(bool isChallengeLevel)
{
    (isChallengeLevel ? challengeLevelStartPopupAppearSounds : defaultLevelStartPopupAppearSounds)
        .PlayNextRandom();
}

void BubbleAudioHooks::PlayLevelStartPopupDismissSound(bool isChallengeLevel)
{
    (isChallengeLevel ? challengeLevelStartPopupDismissSounds : defaultLevelStartPopupDismissSounds)
        .PlayNextRandom();
}

void BubbleAudioHooks::PlayLevelFailedPopupAppearSound(bool isChallengeLevel)
{
    (isChallengeLevel ? challengeLevelFailedPopupAppearSounds : defaultLevelFailedPopupAppearSounds)
        .PlayNextRandom();
}

void BubbleAudioHooks::PlayLevelFailedPopupDismissSound(bool isChallengeLevel)
{
    (isChallengeLevel ? challengeLevelFailedPopupDismissSounds : defaultLevelFailedPopupDismissSounds)
        .PlayNextRandom();
}

// The base class describes its fields first. A sound that is declared in the header but not listed
// here doesn't reach the visitor, so a new member needs an entry in one of these groups. Single
// hooks, lists, sets and plain numbers can stand side by side.
void BubbleAudioHooks::Describe(FieldVisitor& fields)
{
    DOVAudioHooks::Describe(fields);
    VORPEX_FIELDS(fields, bubbleLaunchSound, bubbleBounceSounds, bubbleSwapSound);
    VORPEX_FIELDS(fields, defaultPopSounds, radiusExplosionSounds, sidewaysZapSounds, upwardSounds,
                  downwardSounds, lightningSounds, paintBombSounds, blackHoleSounds);
    VORPEX_FIELDS(fields, heavyArmorBreakSounds, lightArmorBreakSounds, booleanOpenSound, booleanCloseSound,
                  fireflyAppearSounds, fireflyStartMoveSounds, fireflyLandSounds);
    VORPEX_FIELDS(fields, specialDropPopSounds, radiusDropPopSounds, blackHoleDropPopSounds,
                  lightningDropPopSounds, diamondDropPopSounds, ironDropPopSounds, heavyArmorDropPopSounds,
                  lightArmorDropPopSounds, fireflyDropPopSounds);
    VORPEX_FIELDS(fields, basicBubbleImpactSounds, specialBubbleImpactSounds, diamondImpactSounds,
                  ironImpactSounds, heavyArmorImpactSounds, lightArmorImpactSounds,
                  booleanClosedImpactSounds);
    // The tables in SoundsOf point to most of these; a new power-up needs both its fields here and
    // a row there.
    VORPEX_FIELDS(fields, radiusPowerUpGainChargeSound, laserPowerUpGainChargeSound, radiusPowerUpLaunchSound,
                  laserPowerUpLaunchSound, fireballPowerUpLaunchSound, radiusPowerUpSelectSound,
                  laserPowerUpSelectSound, glitterPowerUpSelectSound, rainbowPowerUpSelectSound,
                  horizontalPowerUpSelectSound, fireballPowerUpSelectSound, radiusPowerUpHitSounds,
                  laserPowerUpHitSounds, glitterPowerUpHitSounds, rainbowPowerUpHitSounds,
                  horizontalPowerUpHitSounds, deselectPowerUpSound);
    VORPEX_FIELDS(fields, lockedSagaNodeTappedSound, buttonShortTapSound, playButtonSound,
                  starEarnedAppearSounds, starEarnedMoveSound, starEarnedLandSounds, starEarnedPulseSounds);
    VORPEX_FIELDS(fields, defaultLevelStartPopupAppearSounds, defaultLevelStartPopupDismissSounds,
                  challengeLevelStartPopupAppearSounds, challengeLevelStartPopupDismissSounds,
                  challengeLevelFireLoop, bubbleBoosterGeneralDeselectSound,
                  bubbleBoosterPopulateBombSelectSound, bubbleBoosterThirdBubbleSelectSwapSound,
                  bubbleBoosterExtraShotsSelectSound, bubbleBoosterFireFliesSelectSound,
                  bubbleBoosterFireFliesInGameActivatedSound, bubbleBoosterPopulateBombInGameActivatedSound,
                  bubbleBoosterCombinedBoosterActivatedSound, bubbleBoosterPopulateBubbleAppearSounds,
                  bubbleBoosterExtraBubbleActivatedSound, bubbleBoosterThirdBubbleActivatedSound);
    // Among the sounds is a time in seconds, levelPreviewSoundFadeOutDuration, which starts at the
    // header's 0.5.
    VORPEX_FIELDS(fields, defaultLevelFailedPopupAppearSounds, defaultLevelFailedPopupDismissSounds,
                  challengeLevelFailedPopupAppearSounds, challengeLevelFailedPopupDismissSounds,
                  defaultLevelStartSound, challengeLevelStartSound, defaultLevelPreviewSkipSound,
                  challengeLevelPreviewSkipSound, defaultResultsScreenAppearSound,
                  defaultResultsScreenDismissSound, challengeResultsScreenAppearSound,
                  challengeResultsScreenDismissSound, levelPreviewSoundFadeOutDuration, movesLeftWarningSound,
                  winLevelIntro, winLevelLaunchBullet, winLevelPopSounds, defaultLevelShowWinTextSound,
                  challengeLevelShowWinTextSound);
    // Indexed by star, so the order within these lists carries meaning, unlike in those that are
    // played at random.
    VORPEX_FIELDS(fields, starFallSounds, starLandSounds, challengeStarLandSounds);
    VORPEX_FIELDS(fields, goalsConfettiBurstSmall, goalsConfettiBurstLarge, goalsConfettiBurstFadeOutDuration,
                  purchaseWithCurrencyFailedSound, purchaseWithCurrencySuccessSound, dailyBonusClaimSound,
                  dailyBonusAppearSound, defaultCollectCoinsLoop, defaultCollectCoinsCap,
                  prizeBoxDoubledCollectCoinsLoop, prizeBoxDoubledCollectCoinsCap, prizeBoxShakesBreaks,
                  prizeBoxWindowAppears, prizeBoxOpens, prizeBoxClaimButton, prizeBoxVideoRewardButton,
                  prizeBoxItemAppears, prizeBoxItemHits, prizeBoxDoubleItem);
}

} // namespace vorpex
