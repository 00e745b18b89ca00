#pragma once

#include "core/ui/widgets/TouchShield.h"
#include "engine/actions/BoardActions.h"
#include "game/ui/BubbleUIManager.h"
#include "platform/ui/TextLabel.h"
#include "support/GameStage.h"

namespace vorpex
{

/// The game in one level, with what the tests of the level popups do again and again.
template <class BaseStage = Stage> class LevelPopupGame : public GameStage<BaseStage>
{
public:
    using GameStage<BaseStage>::GameStage;
    using GameStage<BaseStage>::session;

    static BubbleUIManager& ui() { return *BubbleUIManager::gameInstance(); }

    /// Waits until a popup of this class is on top and has come in.
    template <class Popup> Ref<Popup> UntilShown()
    {
        const auto top = [] { return dynamic_cast<Popup*>(ui().GetTopDisplayedView()); };
        this->Until([&] { return top() && !ui().IsViewAnimating(); }, 20);
        return top();
    }

    /// The first object of this name in the top popup.
    static SceneObject& Part(std::string_view name)
    {
        const SceneObject& popup = dynamic_cast<Component&>(*ui().GetTopmostUI()).Object();
        for (Transform* part : popup.GetComponentsInChildren<Transform>(SceneObject::Inactive::Include))
            if (part->Object().FullPath().ends_with("/" + std::string(name)))
                return part->Object();
        throw std::runtime_error("The popup has no " + std::string(name));
    }
    static std::string TextOf(std::string_view name)
    {
        return Part(name).template GetComponentInChildren<TextLabel>()->Text();
    }
    /// As soon as the popup answers taps.
    void TapOn(std::string_view name)
    {
        const SceneObject& popup = dynamic_cast<Component&>(*ui().GetTopmostUI()).Object();
        this->Until([&] { return !TouchShield::Find(popup); });
        this->Tap(Part(name));
    }

    /// With all shots left, which is worth three stars.
    void Win()
    {
        this->Show("I");
        session().EvaluateGameState();
    }
    /// The black holes swallow every shot.
    void UseUpShots()
    {
        this->Show("R R R R R R R R R R R\n O O O O O O O O O O");
        while (session().HasAmmo()) {
            this->Until([] { return session().CanShoot(); });
            session().LaunchBullet(
                std::make_shared<BoardActionBubbleLaunch>(session().CurrentBulletModel(), -90.0f));
            while (this->screen().IsAnimating())
                this->Frames(1, 0.1f);
        }
    }
};

} // namespace vorpex
