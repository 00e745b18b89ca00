/*
 * Keeps a list of pages of which one is shown, and moves between them at once or by a cross-fade.
 * Buttons and drags only run the stored actions; whoever set these calls back into ShowNextPage or
 * ShowPreviousPage. Both lead to TurnPage, which moves currentPageIndex, changes the pages and
 * then updates the navigation. A set fadeTweener marks a running turn and blocks further turns and
 * drags until ShowOnlyCurrentPage clears it.
 */
#include "framework/ui/paged/DOVPaginatedPopupElements.h"

#include "core/device/KESUtilDevice.h"
#include "core/localization/LocKeys.h"
#include "core/localization/LocString.h"
#include "core/tween/ValueTweeners.h"
#include "platform/scene/Template.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"

#include <cmath>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(DOVPaginatedPopupElements);

void DOVPaginatedPopupElements::Init(const Listener<>& onClose, Listener<> onNext, Listener<> onPrevious)
{
    // The list is passed as a copy, so the template's own pages can be hidden and put back through
    // the same path as new ones.
    SetPages(pages);
    SetOnNextButtonPressed(std::move(onNext));
    SetOnPreviousButtonPressed(std::move(onPrevious));
    if (closeButton)
        closeButton->onClick += onClose;
    // The lambda looks the action up at each press, so one that is set later takes effect. The
    // close listener is added directly and cannot be replaced this way.
    if (nextButton)
        nextButton->onClick += Listener<>(*this, [this] { onNextAction(); });
    if (prevButton)
        prevButton->onClick += Listener<>(*this, [this] { onPreviousAction(); });
}

// Pages.

void DOVPaginatedPopupElements::SetPages(Pages argPages)
{
    // The old pages are hidden before the new ones are shown, so a page in both lists ends up
    // right. Old entries may be null, new ones may not: ShowOnlyCurrentPage uses them unchecked.
    for (const Ref<DOVPaginatedPopupPage>& page : std::exchange(pages, std::move(argPages)))
        if (page)
            page->SetShown(false);
    currentPageIndex = 0;
    ShowOnlyCurrentPage();
    MatchDotsToPages();
    UpdateNavigation();
}

// Dots are added but never destroyed. Going from 3 pages to 5 makes two more, and going back to 3
// hides two.
void DOVPaginatedPopupElements::MatchDotsToPages()
{
    if (!pageDotGroup || !pageDotPrefab)
        return;
    while (pageDots.size() < pages.size())
        pageDots.emplace_back(pageDotPrefab->Instantiate<Image>(pageDotGroup.Get()));
    for (std::size_t i = 0; i < pageDots.size(); ++i)
        pageDots[i]->Object().SetActive(i < pages.size());
}

void DOVPaginatedPopupElements::ShowPage(int index)
{
    if (index < 0 || index >= GetPageCount())
        return;
    currentPageIndex = index;
    ShowOnlyCurrentPage();
    UpdateNavigation();
}

void DOVPaginatedPopupElements::ShowOnlyCurrentPage()
{
    // Comes first, or a running fade would go on writing the alpha values set below. It also makes
    // this method fit as the fade's completion.
    RemoveAndForget(fadeTweener);
    for (int i = 0; i < GetPageCount(); ++i)
        pages[i]->SetShown(i == currentPageIndex);
}

void DOVPaginatedPopupElements::TurnPage(int step)
{
    const int index = currentPageIndex + step;
    if (IsAnimatingNextPage() || index < 0 || index >= GetPageCount())
        return;
    // The index moves before the fade begins, so page number, dots and buttons show the target
    // page during the fade.
    const int before = std::exchange(currentPageIndex, index);
    // A layout that is not active in the scene changes its page at once.
    if (Object().IsActiveInScene())
        CrossFade(pages[before], pages[index]);
    else
        ShowOnlyCurrentPage();
    UpdateNavigation();
}

void DOVPaginatedPopupElements::CrossFade(const Ref<DOVPaginatedPopupPage>& out,
                                          const Ref<DOVPaginatedPopupPage>& in)
{
    // Only activated, not passed to SetShown, which would make it opaque at once. Its alpha is
    // still 0 from when it was hidden.
    in->Object().SetActive(true);
    // The two pages are captured by value, since the parameters refer into the pages list, which
    // SetPages may replace during the fade.
    const Listener<float> blend(*this, [out, in](float factor) {
        out->group().alpha = 1 - factor;
        in->group().alpha = factor;
    });
    fadeTweener = KESGenericTweener::Create(
        blend, {.duration = PAGE_ANIMATION_DURATION,
                .easing = TweenEasing::IOSEaseInOut,
                .onComplete = Bind<&DOVPaginatedPopupElements::ShowOnlyCurrentPage>(*this)});
    fadeTweener->Start();
}

DOVPaginatedPopupPage* DOVPaginatedPopupElements::GetDisplayedPage() const
{
    // With pages present the index is valid: SetPages resets it to 0, and the other methods check
    // the range before they change it.
    return pages.empty() ? nullptr : pages[currentPageIndex].Get();
}

// Around the pages.

void DOVPaginatedPopupElements::UpdateNavigation()
{
    if (pageCount)
        pageCount->SetText(
            LocStringExtentions::Format(LocKey::DOV_PAGE_COUNT, currentPageIndex + 1, GetPageCount()));
    for (std::size_t i = 0; i < pageDots.size(); ++i)
        pageDots[i]->color = std::cmp_equal(i, currentPageIndex) ? pageDotActiveColor : pageDotInactiveColor;
    if (prevButton)
        prevButton->SetInteractable(currentPageIndex > 0);
    // Without pages, 0 < -1 is false, so this button is off as well.
    if (nextButton)
        nextButton->SetInteractable(currentPageIndex < GetPageCount() - 1);
}

void DOVPaginatedPopupElements::SetHeaderText(const std::string& text)
{
    header->SetText(text);
}

void DOVPaginatedPopupElements::SetCloseButtonInteractable(bool isInteractable)
{
    if (closeButton)
        closeButton->SetInteractable(isInteractable);
}

void DOVPaginatedPopupElements::SetPrevButtonActive(bool isActive)
{
    if (prevButton)
        prevButton->Object().SetActive(isActive);
}

void DOVPaginatedPopupElements::SetNextButtonActive(bool isActive)
{
    if (nextButton)
        nextButton->Object().SetActive(isActive);
}

Button* DOVPaginatedPopupElements::GetCloseButton() const
{
    return closeButton.Get();
}

CanvasGroup& DOVPaginatedPopupElements::GetRootGroup() const
{
    return Object().GetOrAddComponent<CanvasGroup>();
}

// Drags.

bool DOVPaginatedPopupElements::Handles(PointerEventKind kind) const
{
    // EndDrag is needed too, as it clears the flag that limits a drag to one turn.
    return kind == PointerEventKind::Drag || kind == PointerEventKind::EndDrag;
}

void DOVPaginatedPopupElements::OnDrag(const PointerEvent& event)
{
    if (IsAnimatingNextPage() || pageTurnedViaDrag)
        return;
    const float sideways = std::fabs(event.delta.x);
    // A diagonal tie counts as vertical. At 320 dots per inch the threshold is 10 * 320 / 160 = 20
    // pixels, so a delta of (-25, 4) runs the next action.
    if (sideways <= std::fabs(event.delta.y) ||
        sideways < pageTurnDragThreshold * KESUtil::GetScreenDPI() / 160)
        return;
    // Later events of the same drag are ignored until it ends.
    pageTurnedViaDrag = true;
    (event.delta.x >= 0 ? onPreviousAction : onNextAction)();
}

void DOVPaginatedPopupElements::Describe(FieldVisitor& fields)
{
    KESMultiLayoutElementBase::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, header);
    VORPEX_FIELDS(fields, closeButton, prevButton, nextButton, pageCount, pageDotPrefab, pageDotGroup,
                  pageDotActiveColor, pageDotInactiveColor, pageTurnDragThreshold, pages);
}

} // namespace vorpex
