// One tray of promoted apps below the popups that end a level.
#pragma once

#include "framework/promotion/views/ScrollingPromoTray.h"
#include "platform/base/EnumNames.h"

#include <functional>

namespace vorpex
{

class DOVCrossPromoResultScreenTray;
class KESTweenSequencer;
class TouchCatcher;

enum class ResultsTrayOpenAnimType { None, Scroll, Bounce };
VORPEX_ENUM_NAMES(ResultsTrayOpenAnimType, None, Scroll, Bounce);

/// Made by its holder, below which it stands. Its buttons' tags get the prefix "results-". The row's pivot
/// is its left end.
class DOVCrossPromoTrayScrollingResultsElement : public ScrollingPromoTray
{
public:
    using ResultsTrayOpenAnimTypeSelector =
        std::function<ResultsTrayOpenAnimType(const DOVCrossPromoTrayScrollingResultsElement&)>;

    bool shouldAutoScroll = false;
    ResultsTrayOpenAnimTypeSelector resultsTrayOpenAnimSelector = &DefaultOpenAnimType;

    void Init(Listener<> onReady, Listener<> onClosed) override;
    void SetTrayBackgroundColor(Color color);
    float GetResultsTrayHeight() const;
    void CancelOpenTweenSequence();
    void Describe(FieldVisitor& fields) override;

protected:
    bool ClaimImpression(int index) override;
    void ReportTrayImpression() override;
    void OnTrayWillOpen() override;
    void OnTrayOpen() override;
    void OnTrayClose() override { CancelOpenTweenSequence(); }
    void OnDestroyed() override { CancelOpenTweenSequence(); }

private:
    static ResultsTrayOpenAnimType DefaultOpenAnimType(const DOVCrossPromoTrayScrollingResultsElement& tray);
    void AddScroll(KESTweenSequencer& sequence);
    void AddBounce(KESTweenSequencer& sequence);

    Ref<Image> trayBackgroundImg;
    Ref<TouchCatcher> inputBlocker; // with a Button; covers the buttons while they bounce
    Ref<DOVCrossPromoResultScreenTray> holder;
    std::shared_ptr<KESTweenSequencer> openTweenSequenceController;
};

} // namespace vorpex
