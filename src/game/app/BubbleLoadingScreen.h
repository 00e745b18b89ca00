#pragma once

#include "framework/ui/loading/DOVLoadingScreenController.h"

#include <vector>

namespace vorpex
{

/// Keeps phones upright, and frees its large pictures when it has gone.
class BubbleLoadingScreen : public DOVLoadingScreenController
{
public:
    void Describe(FieldVisitor& fields) override;

protected:
    std::string GetAppName() const override;
    bool WereSoundsEnabled() const override;
    void OnStarted() override;
    void DoAnimateLoadingScreen() override;
    void OnLoadingScreenDismissed() override;

private:
    void ForcePortraitOnPhones() const;

    std::vector<Ref<Image>> loadingScreenSprites; // each has an atlas page of its own
};

} // namespace vorpex
