// A month's tile in the trophy room.
#pragma once

#include "framework/daily/views/trophies/TrophyDisplay.h"
#include "platform/base/Geometry.h"
#include "platform/base/Listener.h"
#include "platform/draw/Forward.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class DOVTrophyRoomMonthButton : public Component
{
public:
    /// Shows that month of the current year.
    void Init(int month, DateTime now);
    /// Hears the month's number when the tile is tapped.
    void SetSelectedCallback(Listener<int> action) { selectedCallback = std::move(action); }
    void SetYear(int argYear, bool isSelected);

    int month() const { return _month; }
    bool selected() const { return _selected; }
    void SetSelected(bool isSelected);
    /// False, and hidden, for a month that is still to come or is older than all that was or can be played.
    bool itemMonthTileEnabled() const { return monthTileEnabled; }

    void Describe(FieldVisitor& fields) override;

protected:
    virtual void ShowTrophy(DOVDailyChallengeTrophyType type) = 0;
    virtual void HideTrophyView() = 0;

    Color trophyTintColorNotSelected = Color::White();

private:
    void UpdateInformation();
    void UpdateView();
    void MonthSelected();

    Ref<Button> button;
    Ref<TextLabel> headerLabel;
    Color headerLabelColorSelected = Color::White();
    Color headerLabelColorNotSelected = Color::White();
    Ref<TextLabel> countLabel;
    Color countLabelColorSelected = Color::White();
    Color countLabelColorNotSelected = Color::White();
    Ref<Image> bgImage;
    std::shared_ptr<Sprite> bgSelected;
    std::shared_ptr<Sprite> bgNotSelected;
    Ref<SceneObject> noTrophySelected; // both are optional, and may be one object
    Ref<SceneObject> noTrophyNotSelected;

    Listener<int> selectedCallback;
    DateTime currDateTime;
    int year = 1;
    int _month = 1;
    bool _selected = false;
    bool monthTileEnabled = true;
    int completedDays = 0;
    DOVDailyChallengeTrophyType currTrophy = DOVDailyChallengeTrophyType::None;
};

/// Shows one picture for all months.
class DOVTrophyRoomImageButton : public DOVTrophyRoomMonthButton
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void ShowTrophy(DOVDailyChallengeTrophyType type) override { trophy.Show(month(), type); }
    void HideTrophyView() override { trophy.Hide(); }

private:
    TrophyDisplay trophy;
};

/// Shows the month's own trophy.
class DOVTrophyRoomProxyButton : public DOVTrophyRoomMonthButton
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    void ShowTrophy(DOVDailyChallengeTrophyType type) override;
    void HideTrophyView() override { trophy.Hide(); }

private:
    TrophyDisplay trophy;
};

} // namespace vorpex
