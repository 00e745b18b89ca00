// The walk over every popup of a game. tests/game/popups/PopupWalkTest.cpp shows how a game joins it.
#pragma once

#include <functional>
#include <iosfwd>
#include <memory>
#include <string>
#include <vector>

#include "platform/device/Screen.h"
#include "support/PopupFaults.h"

namespace vorpex
{

class WatchableScene;

/// One popup in one of its states.
struct WalkedPopup {
    enum class BackKey { Leaves, IsIgnored };

    /// Of its test and its pictures: letters and digits.
    std::string name;
    /// The field that lists its template; empty for a popup that is listed nowhere.
    std::string listedAs = {};
    /// Shows it as the game does. Called once for each device, each time in a game that has just started.
    std::function<void(WatchableScene&)> open;
    BackKey backKey = BackKey::Leaves;
    /// For what still moves after the popup has come in, such as stars that count up.
    float settleSeconds = 0.3f;
    /// Plays something for as long as it stands, so the frame rate stays high.
    bool keepsMoving = false;
};
void PrintTo(const WalkedPopup& popup, std::ostream* out);

/// Adds a popup to the walk of its test program, as a constant in any of the program's files:
///     const PopupOpener shop({.name = "Shop", .listedAs = "shopPath", .open = [](WatchableScene&) { … }});
class PopupOpener
{
public:
    explicit PopupOpener(WalkedPopup popup);
    static const std::vector<WalkedPopup>& All();
};

struct WalkedDevice {
    const char* name;
    Screen::Facts screen;
    std::string_view language;
    bool hasBanners = false;
    bool isLeftAlone = false; // for a while, which brings the frame rate down
};

struct PopupWalk {
    /// The game's records that list templates, as the asset library takes them.
    std::vector<std::string> lists;
    /// Starts the game on this screen, ready to open popups.
    std::function<std::unique_ptr<WatchableScene>(const std::string& name, const Screen::Facts&)> startGame;
    std::function<std::vector<std::string>(const SceneObject& popup)> findFaults = FindPopupFaults;

    /// On a phone in English, also with banners, in a window that fills a desk, on a tablet in German, and on
    /// small phones in Japanese and with the longest texts of all languages, the popup is opened, turned
    /// where the game lets the device turn, and left by the back key. Each pose must be free of faults, and
    /// leaves a picture: `pictures/popup NAME …`. Once it is left alone until the frame rate falls.
    void Walk(const WalkedPopup& popup) const;
    void Walk(const WalkedPopup& popup, const WalkedDevice& device) const;
    /// In English, by the measures of Legibility.h.
    void MeasureOnTheSmallestPhone(const WalkedPopup& popup) const;
    /// One line for each listed popup that none of these opens, and for each listed template that is missing.
    /// Templates that aren't views of the stack, such as toasts, need no opener.
    std::vector<std::string> FindUnwalked(const std::vector<WalkedPopup>& walked) const;
};

} // namespace vorpex
