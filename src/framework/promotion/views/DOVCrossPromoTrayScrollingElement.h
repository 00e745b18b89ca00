#pragma once

#include "framework/promotion/views/ScrollingPromoTray.h"

#include <set>

namespace vorpex
{

/// One layout of the level map's tray. At its first opening the row glides from its middle to its beginning,
/// to show that it scrolls; what passes by then counts no impression. The row's pivot is its middle.
class DOVCrossPromoTrayScrollingElement : public ScrollingPromoTray
{
public:
    void UpdatePipAmount() override;

protected:
    std::size_t ButtonLimit() const override;
    bool ClaimImpression(int index) override;
    void HandleScrolledByHand() override;
    void OnTrayWillOpen() override;
    void OnTrayOpen() override;
    void OnTrayClose() override { FinishAutoScroll(); }

private:
    Vector2 BeginningOfRow() const;
    void FinishAutoScroll();
    void HandleAutoScrolled();

    std::set<int> seenCrossPromoButtons; // in this opening
    bool hasAutoScrolled = false;
    std::shared_ptr<KESTweenerBase> autoscrollTweener;
};

} // namespace vorpex
