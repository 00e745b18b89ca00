/*
 * Builds and scrolls the rows of one layout. The first AddEntries sorts the templates by the class
 * of view they hold; after that each model names the class it wants and gets an instance under the
 * scroll view's content. The list of views runs parallel to the models, with a null where no
 * template matched, so code that walks it has to check. Call ClearEntries before filling again,
 * since AddEntries forgets the former rows without destroying them.
 */
#include "framework/lists/DOVListViewElements.h"

#include "core/containers/KESLogger.h"
#include "core/scene/extensions/RectTransformExtensions.h"
#include "core/scene/extensions/ScrollRectExtensions.h"
#include "core/tween/ValueTweeners.h"
#include "core/ui/KESUIManager.h"
#include "core/ui/widgets/Buttons.h"
#include "framework/lists/entries/DOVListViewEntryViewHeader.h"
#include "platform/base/TypeName.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/ScrollView.h"

#include <algorithm>
#include <utility>

namespace vorpex
{

VORPEX_COMPONENT(DOVListViewElements);

// Call it once: both handlers are added to those already there, and a second call would make them
// fire twice.
void DOVListViewElements::Init(const Listener<>& onDone, Listener<Vector2> onScrolled)
{
    doneButton->onClick += onDone;
    scrollView->onValueChanged += Listener<Vector2>(*this, [this, onScrolled](Vector2 position) {
        // A list that fits can't be scrolled by the user, so its events aren't passed on: content
        // 600 high in a viewport of 800 reports nothing.
        if (scrollView->content->Size().y > scrollView->Viewport().Size().y)
            onScrolled(position);
    });
}

void DOVListViewElements::SetLabelStrings(const std::string& title, const std::string& doneText)
{
    titleLabel->SetText(title);
    doneButtonLabel->SetText(doneText);
}

void DOVListViewElements::ConfigureResetButton(const std::string& title, const Listener<>& action)
{
    // The button is optional in a layout. The action joins any given earlier instead of replacing
    // it.
    if (!resetButton)
        return;
    resetButton->Object().SetActive(true);
    resetButton->label->SetText(title);
    resetButton->onClick += action;
}

// Entries.

void DOVListViewElements::BuildTemplateTable()
{
    for (const std::shared_ptr<Template>& source : viewElementPrefabs) {
        // Only an instance tells which class of view a template holds.
        const auto* sample = source->Instantiate<DOVListViewEntryBase>(nullptr, Template::Start::Inactive);
        // A template without an entry view can't be matched to a model and stays out of the table.
        if (!sample)
            continue;
        // emplace keeps the first template of a class; a later one is logged and not used.
        if (!viewPrefabsByType.emplace(typeid(*sample), source).second)
            KESLogger::LogErrorFormat("Prefab of type {0} already exists. Only one prefab of each type "
                                      "should be in the list of view element prefabs.",
                                      TypeName(typeid(*sample)));
        sample->Object().Destroy();
    }
}

DOVListViewEntryBase* DOVListViewElements::CreateView(const DOVListViewEntryModelBase& model)
{
    // The match is on the exact class: a template for a base or derived view isn't found. The null
    // returned on failure still takes a slot, which keeps the views in step with the models.
    const auto found = viewPrefabsByType.find(model.viewType());
    if (found != viewPrefabsByType.end())
        return found->second->Instantiate<DOVListViewEntryBase>(&scrollView->content->Object());
    KESLogger::LogErrorFormat("Could not find prefab that matches type {0}.", TypeName(model.viewType()));
    return nullptr;
}

void DOVListViewElements::AddEntries(const DOVListViewEntryModels& models)
{
    if (viewPrefabsByType.empty())
        BuildTemplateTable();
    views.clear();
    for (const auto& model : models)
        views.emplace_back(CreateView(*model));
    // Only now: a header's fill gathers the views that follow it.
    for (std::size_t i = 0; i < views.size(); ++i)
        if (views[i])
            views[i]->PopulateWithData(models[i]);
}

void DOVListViewElements::ClearEntries()
{
    // The member is emptied first and the loop works on the old list, so code that runs during the
    // destruction finds no half-destroyed rows in it.
    for (const Ref<DOVListViewEntryBase>& view : std::exchange(views, {})) {
        // A header that was never shown gets no OnDestroyed.
        if (auto* header = dynamic_cast<DOVListViewEntryViewHeader*>(view.Get()))
            header->DestroySection();
        if (view)
            view->Object().Destroy();
    }
}

void DOVListViewElements::Refresh()
{
    for (const Ref<DOVListViewEntryBase>& view : views)
        if (view)
            view->Refresh();
}

// Scrolling.

void DOVListViewElements::FocusOnEntry(const DOVListViewEntryBase& view, float duration, Align align)
{
    const RectTransform& viewport = scrollView->Viewport();
    const Rect window = viewport.GetRect();
    const Rect entry = KESUIManager::instance->CalculateViewBounds(view.GetRectTransform(), &viewport);
    // How far the content must rise to bring the entry's edge to the window's. In a window from
    // -400 to 400, an entry from 450 to 550 gives -150 to the top, so the content moves down by
    // 150. One from -500 to -450 gives 100 to the bottom, or 850 if it is to align with the top.
    const float riseToTop = window.Max().y - entry.Max().y;
    const float riseToBottom = window.Min().y - entry.Min().y;
    float rise = 0;
    // An entry that sticks out at both ends is aligned by its top, as that is tested first. One
    // wholly in the window leaves the rise at 0.
    if (riseToTop < 0)
        rise = riseToTop;
    else if (riseToBottom > 0)
        rise = align == Align::WithTop ? riseToTop : riseToBottom;

    const float from = scrollView->content->AnchoredPosition().y;
    const Listener<float> scroll(
        *this, [this](float y) { RectTransformExtensions::SetAnchoredPositionY(*scrollView->content, y); });
    // Movement left over from a swipe would work against the tween.
    scrollView->StopMovement();
    KESFloatValueTweener::GetPooledTween(from, from + rise, scroll,
                                         {.duration = duration, .easing = TweenEasing::QuadOut})
        ->Start();
}

void DOVListViewElements::FocusOnEntry(const DOVListViewEntryModelBase& model, float duration, Align align)
{
    // Looks for this very model object; an equal ID isn't enough. If it has no view here, nothing
    // scrolls.
    const auto found = std::ranges::find_if(
        views, [&](const auto& view) { return view && view->dataModel().get() == &model; });
    if (found != views.end())
        FocusOnEntry(**found, duration, align);
}

void DOVListViewElements::ResetScrollRect()
{
    ScrollRectExtensions::ResetToTop(*scrollView);
}

// The advertising banner.

void DOVListViewElements::FitBelowHeaderArea()
{
    // The negative offset pulls the scroll area's top edge down by the header's height: a header
    // of 120 gives -120. Layouts that don't cover the screen keep their own offset.
    if (isCovering())
        scrollArea->SetOffsetMax({scrollArea->OffsetMax().x, -headerArea->Size().y});
}

void DOVListViewElements::Describe(FieldVisitor& fields)
{
    BannerAdElements::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, viewElementPrefabs, titleLabel, doneButton, doneButtonLabel);
    // Named by hand, because the field's key differs from the member's name.
    fields.Required("scrollRect", scrollView);
    // These may be absent, but a covering layout needs both areas, as FitBelowHeaderArea uses them
    // unchecked.
    VORPEX_FIELDS(fields, resetButton, headerArea, scrollArea);
}

} // namespace vorpex
