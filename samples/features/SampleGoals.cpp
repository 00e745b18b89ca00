// Daily goals that award experience.
#include "core/localization/LocKeys.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/goals/DOVGoalTrigger.h"
#include "framework/goals/DOVGoalsManager.h"
#include "framework/goals/views/DOVGoalsController.h"
#include "framework/goals/views/toasts/GoalToastConfigs.h"
#include "framework/ui/toolbar/DOVToolbarController.h"
#include "platform/ui/Graphic.h"
#include "samples/game/SampleDeal.h"
#include "samples/game/SampleFeature.h"
#include "samples/game/SampleUIManager.h"

namespace vorpex
{

// Shared by the button, its badge and the target of the checkmarks, which all have to name the
// same slot.
constexpr auto GOALS_SLOT = DOVToolbarButtonSlot::FarRight;

class SampleGoalsManager : public DOVGoalsManager
{
public:
    bool IsGameInProgress() const override
    {
        // A fresh deal doesn't count until something was done in it: with 0 moves this is false,
        // from 1 move on it is true while the deal runs.
        return SampleDeal::instance->IsInProgress() && SampleDeal::instance->moves() > 0;
    }
    void SetGoalsButtonBadged(bool isBadged) override
    {
        const SampleUIManager& ui = SampleUIManager::Get();
        if (isBadged)
            ui.Toolbar()->AttachButtonBadge(GOALS_SLOT, ui.BadgePrefab());
        else
            ui.Toolbar()->RemoveButtonBadge(GOALS_SLOT);
    }

protected:
    int GetNumberOfGamesWon() const override { return SampleDeal::instance->gamesWon; }
    // The description is ignored here and in DealGameForDealDescription, because the sample has
    // one kind of deal for all goals.
    bool IsCurrentGameValidForDealDescription(const DOVDealDescription*) const override { return true; }
    void DealGameForDealDescription(const DOVDealDescription*) override
    {
        SampleUIManager& ui = SampleUIManager::Get();
        // Walks over a copy, since dismissing a view may change the list of displayed views during
        // the loop.
        for (const auto& view : std::vector(ui.DisplayedViews())) // a second finger may have opened a menu
            ui.DismissView(*view);
        SampleDeal::instance->Deal();
    }
    std::vector<int> GetNotificationRequestCodes() const override { return {101, 102, 103, 104, 105}; }
};
VORPEX_COMPONENT(SampleGoalsManager);

// Passes the events of a deal to the goals manager as triggers, and shows the goals screen, either
// on a tap or as a step of a won deal's ending.
class SampleGoals : public SampleFeature
{
public:
    ManagerOrder Managers() const override { return {&SLOT_OF<DOVGoalsManager>, 1}; }
    void OnResume() override { Goals().OnAppResume(); }
    void OnDealt() override { Evaluate(DOVGoalTriggerGameDealt()); }
    void OnLost(SampleEnding&) override { Evaluate(DOVGoalTriggerGameLost()); }

    void DoFirstUpdate() override
    {
        SampleUIManager& ui = SampleUIManager::Get();
        // One listener serves both the toolbar button and the general goals event, so both ways
        // lead to the same screen.
        const Listener<> open(*this, [this] { ShowGoals(); });
        ui.AddToolbarButton(GOALS_SLOT, LocKey::DOV_GOALS, open);
        ui.onGoalsButtonPressed += open;
        ui.ToastSystem()->AddToastSupport<DOVNewGoalsToastConfig>(newGoalsToast);
        ui.ToastSystem()->AddToastSupport<DOVGoalsProgressToastConfig>(progressToast);
        // Looks the button up at each call instead of keeping its address, because the displayed
        // toolbar layout may be a different one by then.
        Goals().uiCheckmarkCallback = [] {
            return &SampleUIManager::Get()
                        .Toolbar()
                        ->DisplayedLayout()
                        .GetToolbarButton(GOALS_SLOT)
                        ->targetGraphic->GetRectTransform();
        };
        Goals().OnGoalsTutorialWasShown(); // it has none
    }

    void OnWon(SampleEnding& ending) override
    {
        // The win is evaluated before completed goals are processed, so that a goal finished by
        // this very win is awarded in this ending and not in a later one.
        Evaluate(DOVGoalTriggerGameWon());
        Goals().ProcessCompletedGoals();
        if (!Goals().IsAnyGoalAwarded())
            return;
        // Runs later, when the ending reaches this step. The screen's Done button gets the
        // callback that finishes the step, so the rewards behind it wait until the player leaves
        // the goals.
        const auto award = [this](const Listener<>& done) {
            DOVGoalsController& screen = ShowGoals();
            screen.SetPlayButtonsVisible(false); // other steps may follow
            screen.delOnDoneButtonPressed = done;
        };
        ending.rewards.push_back(std::make_shared<KESSequenceableAction>(award));
    }

    void Describe(FieldVisitor& fields) override
    {
        SampleFeature::Describe(fields);
        VORPEX_REQUIRED_FIELDS(fields, goalsScreen, newGoalsToast, progressToast);
    }

private:
    static DOVGoalsManager& Goals() { return *DOVGoalsManager::instance; }
    // Callers pass temporaries, so the pointer is good only for the length of this call and must
    // not be kept.
    static void Evaluate(const DOVGoalTrigger& trigger) { Goals().EvaluateGoals(&trigger); }

    DOVGoalsController& ShowGoals() const
    {
        SampleUIManager& ui = SampleUIManager::Get();
        // Returning the open screen lets the award step above hook its Done button to it, instead
        // of putting a second copy on top.
        if (auto* open = ui.GetShowingUI<DOVGoalsController>()) // the player was quicker than a deal's ending
            return *open;
        DOVGoalsController& screen = *ui.InstantiateMultiLayoutUI<DOVGoalsController>(goalsScreen);
        // Set before the screen is shown, so that the setting is in place when it appears.
        screen.shouldAwardGoalsIfNeeded = true;
        ui.ShowView(screen);
        return screen;
    }

    std::shared_ptr<Template> goalsScreen;
    std::shared_ptr<Template> newGoalsToast;
    std::shared_ptr<Template> progressToast;
};
VORPEX_COMPONENT(SampleGoals);

} // namespace vorpex
