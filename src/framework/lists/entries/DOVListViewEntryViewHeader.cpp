/*
 * Shows a section's title and folds the entries below it. The first fill groups these entries into
 * a container, which later fills and taps reuse. The model holds the folded state and the
 * container follows it, without animation on a fill and with it on a tap.
 */
#include "framework/lists/entries/DOVListViewEntryViewHeader.h"

#include "core/device/KESUtilDevice.h"
#include "framework/lists/DOVListViewElements.h"
#include "platform/base/Format.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/TextLabel.h"
#include "platform/ui/controls/Button.h"
#include "platform/ui/layout/LayoutGroup.h"

#include <algorithm>

namespace vorpex
{

VORPEX_COMPONENT(DOVListViewEntryViewHeader);

// Adds to the padding already there, so it may run just once for each row: a left padding of 20
// becomes 70 on a phone, and a second run would make it 120. GroupSection sees to that by running
// only while there is no container.
static void IndentRow(const SceneObject& row, int units)
{
    for (const Ref<SceneObject>& part : row.Children()) {
        if (auto* group = part->GetComponent<HorizontalLayoutGroup>()) {
            LayoutPadding padding = group->Padding();
            padding.left += units;
            group->SetPadding(padding);
        }
    }
}

void DOVListViewEntryViewHeader::OnCreated()
{
    button->onClick += Bind<&DOVListViewEntryViewHeader::ToggleCollapsibleContainer>(*this);
}

void DOVListViewEntryViewHeader::Show(const DOVListViewEntryModelHeader& model)
{
    headerLabel->SetText(model.header);
    arrow->Object().SetActive(model.isCollapsible);
    SetContainerState(model.isCollapsed, Animate::No);
}

bool DOVListViewEntryViewHeader::IsSectionMoving() const
{
    return collapsibleContainer && collapsibleContainer->isTweenInProgress();
}

void DOVListViewEntryViewHeader::ToggleCollapsibleContainer()
{
    DOVListViewEntryModelHeader* section = TypedModel();
    // The check for movement must come before the flip. SetContainerState ignores calls during a
    // move, so the model would otherwise change while the container did not.
    if (!section || !section->isCollapsible || IsSectionMoving())
        return;
    section->isCollapsed = !section->isCollapsed;
    SetContainerState(section->isCollapsed, Animate::Yes);
    // Called last, so listeners find the model changed and the move begun.
    section->collapsibleStatusChanged(section->isCollapsed);
}

// Goes through the toggle to share its checks and its report; a state already reached reports
// nothing.
void DOVListViewEntryViewHeader::SetCollapsibleContainerState(bool collapse)
{
    if (TypedModel() && TypedModel()->isCollapsed != collapse)
        ToggleCollapsibleContainer();
}

void DOVListViewEntryViewHeader::SetContainerState(bool collapse, Animate animate)
{
    if (!collapsibleContainer)
        GroupSection();
    // There is still no container if the header stands outside a list. During a move the call is
    // dropped, so a refresh doesn't cut the animation short.
    if (!collapsibleContainer || IsSectionMoving())
        return;
    if (collapse)
        collapsibleContainer->Collapse(animate);
    else
        collapsibleContainer->Expand(animate);
}

void DOVListViewEntryViewHeader::GroupSection()
{
    const auto* list = Object().GetComponentInParents<DOVListViewElements>();
    if (!list)
        return;
    // The model is a header here, since both Show and ToggleCollapsibleContainer get this far only
    // with one.
    collapsibleContainer = DOVListViewCollapsibleContainer::Create(
        Format("{0}_Collapsible_Container", TypedModel()->header), list->scrollRect(), *arrow);
    SceneObject& container = collapsibleContainer->Object();
    // Create puts the container at the end of the content; it belongs right below its header.
    container.SetSiblingIndex(Object().SiblingIndex() + 1);

    const int indent = KESUtil::IsDeviceTablet() ? CONTAINER_INDENT_TABLET : CONTAINER_INDENT_PHONE;
    bool isInSection = false;
    // For the first header in the row header, link, stat, header, toggle, this takes the link and
    // the stat, and the second header ends the section. Null views, left where no template
    // matched, are skipped. Only the parents in the scene change, so the order of the views still
    // serves the other headers.
    for (const Ref<DOVListViewEntryBase>& view : list->entryViews()) {
        if (dynamic_cast<DOVListViewEntryViewHeader*>(view.Get())) {
            isInSection = view.Get() == this;
        } else if (view && isInSection) {
            view->Object().SetParent(&container, SceneObject::Pose::KeepLocal);
            IndentRow(view->Object(), indent);
        }
    }
}

// The container hangs under the list's content, not under the header, so it wouldn't go when the
// header is destroyed.
void DOVListViewEntryViewHeader::DestroySection()
{
    if (collapsibleContainer)
        collapsibleContainer->Object().Destroy();
}

void DOVListViewEntryViewHeader::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    VORPEX_REQUIRED_FIELDS(fields, headerLabel, arrow, button);
}

} // namespace vorpex
