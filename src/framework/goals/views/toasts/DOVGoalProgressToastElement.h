#pragma once

#include "framework/ui/DOVToastController.h"

namespace vorpex
{

class DOVGoalColors;
class DOVGoalsProgressToastConfig;

/// The toast for a goal that was reached during play: its slot's number, in the slot's colour.
class DOVGoalProgressToastElement : public DOVToastElements
{
public:
    void ConfigToast(const DOVToastBaseConfig& config, bool sizeToSafeArea) override;
    /// Never underlined.
    void SetToastText(const DOVToastBaseConfig& config) override { SetPlainText(config); }
    void Describe(FieldVisitor& fields) override;

protected:
    virtual void SetToastGoalNumber(const DOVGoalsProgressToastConfig& config);
    /// Places the toast above the toolbar, and makes it as wide.
    virtual void PlaceToast();

private:
    Ref<TextLabel> goalNumberLabel;
    std::vector<Ref<Image>> colorImages;
    std::shared_ptr<DOVGoalColors> goalColors;
    Ref<Image> premiumGoalImage; // in place of the number
    float yOffsetFromToolbar = 40;
};

} // namespace vorpex
