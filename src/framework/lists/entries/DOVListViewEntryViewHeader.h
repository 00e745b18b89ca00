#pragma once

#include "framework/lists/entries/DOVListViewCollapsibleContainer.h"
#include "framework/lists/entries/DOVListViewEntryBase.h"

namespace vorpex
{

/// The title of a section of a list. A tap folds the section away or opens it. A header's first fill moves
/// the entries up to the next header into a container, so these must exist by then.
class DOVListViewEntryViewHeader : public DOVListViewEntryViewBase<DOVListViewEntryModelHeader>
{
public:
    static constexpr int CONTAINER_INDENT_PHONE = 50; // canvas units
    static constexpr int CONTAINER_INDENT_TABLET = 25;

    /// Animated. Both do nothing while the section moves, or when the model isn't collapsible.
    void ToggleCollapsibleContainer();
    void SetCollapsibleContainerState(bool collapse);
    /// Destroys the container with the entries in it.
    void DestroySection();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnCreated() override;
    void OnDestroyed() override { DestroySection(); }
    void Show(const DOVListViewEntryModelHeader& model) override;

private:
    bool IsSectionMoving() const;
    void SetContainerState(bool collapse, Animate animate);
    void GroupSection();

    Ref<TextLabel> headerLabel;
    Ref<RectTransform> arrow;
    Ref<Button> button;
    Ref<DOVListViewCollapsibleContainer> collapsibleContainer;
};

} // namespace vorpex
