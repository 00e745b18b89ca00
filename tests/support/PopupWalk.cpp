/*
 * Opens popups in freshly started games on a row of devices, and checks how each one looks, comes
 * to rest, turns and closes. Walk hands each device to WalkOn, which starts the game, opens the
 * popup and has Inspect check every pose. Faults become failures of the running test, not return
 * values. Openers gather in one shared list, and FindUnwalked compares such a list with the
 * templates that the game's records name.
 */
#include "support/PopupWalk.h"

#include "core/app/KESAppManager.h"
#include "core/localization/KESLocalization.h"
#include "core/ui/KESUIManager.h"
#include "platform/base/Log.h"
#include "platform/device/ScreenOrientation.h"
#include "platform/scene/RecordText.h"
#include "support/GivenBanners.h"
#include "support/Languages.h"
#include "support/Legibility.h"
#include "support/ShownParts.h"
#include "support/WatchableScene.h"

#include <algorithm>
#include <map>

namespace vorpex
{
namespace
{

// Few pixels, since drawing without a graphics card takes most of the time.
constexpr Screen::Facts PHONE_WITH_BAR{
    .width = 540, .height = 1080, .dotsPerInch = 210, .insetTop = 50, .insetBottom = 46};
// Values without names follow the order of the fields in WalkedDevice, so the last one of "banner"
// is hasBanners. Flags left out are false: only "phone" is left alone until it rests.
const WalkedDevice walkedDevices[] = {
    {.name = "phone",
     .screen = PHONE_WITH_BAR,
     .language = KESLocalization::ENGLISH_LANGUAGE_CODE,
     .isLeftAlone = true},
    {"banner", PHONE_WITH_BAR, KESLocalization::ENGLISH_LANGUAGE_CODE, true},
    {"desk",
     {.width = 960, .height = 529, .dotsPerInch = 205, .isMaximized = true},
     KESLocalization::ENGLISH_LANGUAGE_CODE},
    {"longest", {.width = 360, .height = 640, .dotsPerInch = 160}, KESLocalization::DEBUG_LONGEST_CODE},
    {"tablet",
     {.width = 1024, .height = 768, .dotsPerInch = 132, .insetBottom = 20, .isTablet = true},
     KESLocalization::GERMAN_LANGUAGE_CODE},
    {"japanese", {.width = 450, .height = 800, .dotsPerInch = 200}, KESLocalization::JAPANESE_LANGUAGE_CODE},
};

std::vector<WalkedPopup>& Openers()
{
    // Created on the first call, so openers that are constants in other files can register in
    // whatever order the program initialises them.
    static std::vector<WalkedPopup> openers;
    return openers;
}

/// By the fields that list them.
std::map<std::string, KESStringBackedAsset> ListedTemplates(const std::vector<std::string>& lists)
{
    std::map<std::string, KESStringBackedAsset> listed;
    for (const std::string& list : lists) {
        const auto record = AssetLibrary::Shared().Load<DataAsset>(list);
        if (!record)
            throw std::runtime_error("There is no list of popups \"" + list + "\".");
        const Json fields = FieldWriter::Write(*record);
        // Fields without an asset path are left out. If two lists have a field of the same name,
        // the later list wins.
        for (const auto& [field, value] : *fields.AsObject())
            if (const std::string path = value["assetPath"].TextOr(""); !path.empty())
                listed[field].SetAssetPath(path);
    }
    return listed;
}

/// The name of the template's root, when that is a view of the stack; else empty.
std::string PopupNameOf(const Template& source)
{
    SceneObject& root = source.Instantiate(nullptr, Template::Start::Inactive);
    // The name is copied before the root is destroyed, so the instance serves only to read it.
    const std::string name = root.GetComponent<KESIPresentableUIView>() ? root.Name() : "";
    root.Destroy();
    return name;
}

/// In long frames, none of which is drawn.
void Pass(WatchableScene& game, float seconds)
{
    constexpr float FRAME_SECONDS = 0.05f;
    // Rounded up, so at least the wanted time passes: 0.12 seconds take 3 frames.
    game.Frames(static_cast<int>(std::ceil(seconds / FRAME_SECONDS)), FRAME_SECONDS);
}

// Gives up after 100 steps of 0.1 seconds, about ten seconds of game time. What holds already
// costs no frame, and the final check covers the last step.
bool PassUntil(WatchableScene& game, const std::function<bool()>& condition)
{
    for (int tenths = 0; tenths < 100 && !condition(); ++tenths)
        Pass(game, 0.1f);
    return condition();
}

void Inspect(WatchableScene& game, const PopupWalk& walk, const WalkedPopup& popup, const SceneObject& view)
{
    Pass(game, popup.settleSeconds);
    // The name follows the screen's present shape, so the two poses of a turned popup are told
    // apart.
    game.Do(
        Screen::Width() < Screen::Height() ? "upright" : "sideways",
        [&] {
            EXPECT_TRUE(view.IsActiveInScene());
            // ADD_FAILURE doesn't stop the test, so one run reports every fault of the pose.
            for (const std::string& fault : walk.findFaults(view))
                ADD_FAILURE() << fault;
        },
        0);
}

// A failed ASSERT leaves only this function, so Walk still goes on to the next device. The banners
// are set before the game starts and the language after it; they end in the reverse order.
void WalkOn(const WalkedDevice& device, const PopupWalk& walk, const WalkedPopup& popup)
{
    SCOPED_TRACE(device.name);
    const GivenBanners banners(device.hasBanners);
    const auto game = walk.startGame("popup " + popup.name + " " + device.name, device.screen);
    const ChosenLanguage language(device.language);
    KESUIManager& views = *KESUIManager::instance;

    popup.open(*game);
    // Waits for the animation as well, since a view that is still coming in would be measured in
    // the wrong place.
    ASSERT_TRUE(PassUntil(*game, [&] { return views.GetTopDisplayedView() && !views.IsViewAnimating(); }))
        << "nothing opens";
    const Ref<KESIPresentableUIView> view = views.GetTopDisplayedView();
    const Ref<SceneObject> object = TopView();
    if (!popup.listedAs.empty()) {
        // Makes sure that the opener shows what it claims: the top view must have the root name of
        // the template listed under this field. Otherwise FindUnwalked would take a popup as
        // walked that never opened.
        const auto listed = ListedTemplates(walk.lists)[popup.listedAs].LoadFromResources<Template>();
        ASSERT_TRUE(listed) << "the game lists no " << popup.listedAs;
        ASSERT_EQ(object->Name(), PopupNameOf(*listed)) << "another popup has opened";
    }
    Inspect(*game, walk, popup, *object);
    if (device.isLeftAlone && !popup.keepsMoving) {
        constexpr float SECONDS_TO_REST = 12;
        Pass(*game, SECONDS_TO_REST);
        EXPECT_FALSE(KESAppManager::instance->frameRateLimiter().IsAtTopRate()) << "it warms the phone";
    }

    const ScreenRotation::Allowed allowed = ScreenRotation::GetAllowed();
    // Asked while the popup is open, since what is allowed may depend on it. Turning swaps the
    // sides: 540 by 1080 becomes 1080 by 540.
    if (allowed.portrait && allowed.landscapeLeft) {
        Screen::Resize(Screen::Height(), Screen::Width());
        Inspect(*game, walk, popup, *object);
    }

    // Comes last, as it may close the popup that the checks above need.
    game->Key("Escape");
    // Gone means that the reference is empty or that the stack has no index for the view. The
    // first test also keeps the second from dereferencing an empty reference.
    const auto isGone = [&] { return !view || views.GetDisplayedViewIndex(*view) < 0; };
    if (popup.backKey == WalkedPopup::BackKey::Leaves) {
        EXPECT_TRUE(PassUntil(*game, isGone)) << "it stays after the back key";
    } else {
        Pass(*game, 1);
        EXPECT_FALSE(isGone()) << "it should ignore the back key";
    }
}

} // namespace

void PrintTo(const WalkedPopup& popup, std::ostream* out)
{
    *out << popup.name;
}

PopupOpener::PopupOpener(WalkedPopup popup)
{
    Openers().push_back(std::move(popup));
}

const std::vector<WalkedPopup>& PopupOpener::All()
{
    return Openers();
}

void PopupWalk::Walk(const WalkedPopup& popup) const
{
    const LogCapture log;
    for (const WalkedDevice& device : walkedDevices)
        WalkOn(device, *this, popup);
    // Missing translations have a test of their own, so they don't fail each popup's.
    log.Contains("in the Japanese language");
}

void PopupWalk::Walk(const WalkedPopup& popup, const WalkedDevice& device) const
{
    WalkOn(device, *this, popup);
}

void PopupWalk::MeasureOnTheSmallestPhone(const WalkedPopup& popup) const
{
    // A copy, so that the other fault finder applies to this walk alone and the caller's stays.
    PopupWalk walk = *this;
    walk.findFaults = [](const SceneObject& view) { return Legibility({&view}).FindFaults(); };
    walk.Walk(popup, {"small phone",
                      {.width = 360, .height = 640, .dotsPerInch = 160},
                      KESLocalization::ENGLISH_LANGUAGE_CODE});
}

std::vector<std::string> PopupWalk::FindUnwalked(const std::vector<WalkedPopup>& walked) const
{
    const World world;
    std::vector<std::string> problems;
    for (const auto& [field, path] : ListedTemplates(lists)) {
        const auto source = path.LoadFromResources<Template>();
        // A popup with an empty listedAs matches no field, so it can't stand in for a listed one.
        const bool isWalked = std::ranges::find(walked, field, &WalkedPopup::listedAs) != walked.end();
        // Comes first, since PopupNameOf needs a template to instantiate.
        if (!source)
            problems.push_back(field + " names no template");
        else if (!isWalked && !PopupNameOf(*source).empty())
            problems.push_back(field + " has no opener");
    }
    return problems;
}

} // namespace vorpex
