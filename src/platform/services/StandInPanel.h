#pragma once

#include "platform/base/Listener.h"
#include "platform/scene/Component.h"

#include <string>

namespace vorpex
{

class Button;
class TextLabel;

/// What the stand-ins show in place of ads, web pages and other programs: it says what it stands for.
class StandInPanel : public Component
{
public:
    enum class Ending { TimeIsUp, Closed };
    struct Content {
        std::string standsFor; // "THE STORE"
        std::string title;
        std::string explanation;
        /// An ad counts down and ends by itself. A page, without seconds, stays until the player closes it or
        /// another one opens, and the game has no focus meanwhile.
        float seconds = 0;
        Listener<> onClicked = {};
        Listener<Ending> onEnded = {}; // once; the panel is gone by then
    };
    /// Null without a world, or when the panel's template is missing.
    static Ref<StandInPanel> Show(Content argContent);
    /// The page that covers the game, if any.
    static Ref<StandInPanel> CurrentPage() { return currentPage; }

    void Describe(FieldVisitor& fields) override;

protected:
    void OnFrame(float seconds) override;

private:
    bool IsPage() const { return content.seconds <= 0; }
    void Begin(Content argContent);
    /// Runs before each frame, to keep the focus, the touches and the back key from the game.
    void CoverGame();
    void ShowTimeLeft();
    void End(Ending ending);

    static inline Ref<StandInPanel> currentPage;

    Ref<TextLabel> standsFor;
    Ref<TextLabel> title;
    Ref<TextLabel> explanation;
    Ref<TextLabel> countdown;
    Ref<RectTransform> progress;
    Ref<SceneObject> track;
    Ref<Button> card;
    Ref<Button> closeButton;

    Content content;
    float secondsLeft = 0;
};

} // namespace vorpex
