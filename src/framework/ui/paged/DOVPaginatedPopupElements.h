#pragma once

#include "core/ui/Forward.h"
#include "core/ui/KESMultiLayoutElementBase.h"
#include "framework/ui/paged/DOVPaginatedPopupPage.h"
#include "platform/ui/PointerEvents.h"

namespace vorpex
{

class Template;

/// The pages of a paged popup in one layout, with the means to turn them. The buttons, the page number and
/// the dots are optional. A sideways drag turns one page.
class DOVPaginatedPopupElements : public KESMultiLayoutElementBase, public PointerHandler
{
public:
    using Pages = std::vector<Ref<DOVPaginatedPopupPage>>;
    static constexpr float PAGE_ANIMATION_DURATION = 0.35f;

    /// Buttons and drags turn no page themselves: they run these actions.
    virtual void Init(const Listener<>& onClose, Listener<> onNext, Listener<> onPrevious);
    void SetOnNextButtonPressed(Listener<> action) { onNextAction = std::move(action); }
    void SetOnPreviousButtonPressed(Listener<> action) { onPreviousAction = std::move(action); }

    /// Replaces the template's pages, and shows the first.
    virtual void SetPages(Pages argPages);
    /// Cross-fades to the page. Does nothing during a cross-fade, or when there is no such page.
    virtual void ShowNextPage() { TurnPage(1); }
    virtual void ShowPreviousPage() { TurnPage(-1); }
    /// Shows the page without a cross-fade. Ignores an index without a page.
    virtual void ShowPage(int index);
    /// Brings page number, dots and buttons up to date.
    virtual void UpdateNavigation();

    const Pages& GetPages() const { return pages; }
    int GetPageCount() const { return static_cast<int>(pages.size()); }
    int GetCurrentPageIndex() const { return currentPageIndex; }
    /// Null without pages.
    DOVPaginatedPopupPage* GetDisplayedPage() const;
    bool IsAnimatingNextPage() const { return fadeTweener != nullptr; }

    void SetHeaderText(const std::string& text);
    void SetCloseButtonInteractable(bool isInteractable);
    void SetPrevButtonActive(bool isActive);
    void SetNextButtonActive(bool isActive);
    Button* GetCloseButton() const;
    CanvasGroup& GetRootGroup() const;

    bool Handles(PointerEventKind kind) const override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override { pageTurnedViaDrag = false; }
    void Describe(FieldVisitor& fields) override;

private:
    void TurnPage(int step);
    void CrossFade(const Ref<DOVPaginatedPopupPage>& out, const Ref<DOVPaginatedPopupPage>& in);
    void ShowOnlyCurrentPage();
    void MatchDotsToPages();

    Ref<TextLabel> header;
    Ref<Button> closeButton;
    Ref<Button> prevButton;
    Ref<Button> nextButton;
    Ref<TextLabel> pageCount;
    std::shared_ptr<Template> pageDotPrefab; // an image
    Ref<SceneObject> pageDotGroup;
    Color pageDotActiveColor = Color::White();
    Color pageDotInactiveColor = Color::White();
    float pageTurnDragThreshold = 10; // pixels in one frame, at 160 dots per inch
    Pages pages;

    std::vector<Ref<Image>> pageDots;
    int currentPageIndex = 0;
    bool pageTurnedViaDrag = false;
    std::shared_ptr<KESTweenerBase> fadeTweener; // during a turn
    Listener<> onNextAction;
    Listener<> onPreviousAction;
};

} // namespace vorpex
