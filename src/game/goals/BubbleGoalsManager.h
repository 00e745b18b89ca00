// The daily goals of this game: when they unlock, and what they mean for levels and the header.
#pragma once

#include "framework/goals/DOVGoalsManager.h"

namespace vorpex
{

/// The templates of the game's library. The game has no setting that rules one out.
class BubbleGoal : public DOVGoal
{
};

class BubbleGoalsManager : public DOVGoalsManager
{
public:
    static constexpr int GOALS_FEATURE_UNLOCK_LEVEL_REQUIREMENT = 4; // a level number

    static Ref<BubbleGoalsManager> gameInstance()
    {
        return dynamic_cast<BubbleGoalsManager*>(instance.Get());
    }

    bool AreGoalsAvailable() const override { return haveGoalsBeenUnlocked; }
    static bool ShouldGoalsBeUnlocked();
    /// Draws the first goals at once.
    void UnlockGoalsSystem();
    /// Unlocks the goals if the player has come far enough and they are still locked.
    void UnlockGoalsIfDue();
    bool shouldShowGoalsUnlockedPopup = false; // a deal of this run has unlocked them

    /// While true, statistics draw nothing: the save has their requirements.
    bool isLoadingGoals = false;

    void OnGoalsMenuWasShown() { hasEverShownGoals = true; }
    /// When true, the header's check mark is complete.
    bool AreAllGoalsAwardedAndSeen() const;
    void UpdateGoalsButtonBadgeIfNeeded() override;
    void SetGoalsButtonBadged(bool isBadged) override;
    void OnNewGoalsToastDismissed() override { UpdateGoalsButtonBadgeIfNeeded(); }
    std::string GetGoalProgressToastTextForIndex(int slot) const override;
    bool IsGameInProgress() const override;

    void DoFirstUpdate() override;
    void ListSaved(Saved& save) override;
    void LoadMyData(KESIStorageReader& reader) override;

protected:
    void OnCreated() override;
    /// The number of the highest unlocked level.
    int GetNumberOfGamesWon() const override;
    bool IsCurrentGameValidForDealDescription(const DOVDealDescription* description) const override;
    void DealGameForDealDescription(const DOVDealDescription* description) override;
    std::vector<int> GetNotificationRequestCodes() const override { return {200, 201, 202, 203, 204}; }
    std::unique_ptr<DOVDailyGoalsNotificationPrompt>
    CreateDailyGoalsNotificationPromptObject() const override;

private:
    void NewGoalReceived(DOVGoal& goal);

    bool haveGoalsBeenUnlocked = false;
    bool hasEverShownGoals = false;
};

} // namespace vorpex
