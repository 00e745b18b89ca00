// What a list asks of the views of its entries.
#pragma once

#include "framework/lists/DOVListViewEntryModels.h"
#include "platform/scene/Component.h"

namespace vorpex
{

class Template;

/// Made by a list from a template, whose root has a LayoutElement with the row's height as its minimum.
class DOVListViewEntryBase : public Component
{
public:
    using Model = std::shared_ptr<DOVListViewEntryModelBase>;

    /// Null before the first fill.
    const Model& dataModel() const { return model; }
    virtual void PopulateWithData(Model argModel) = 0;
    /// Shows the model's present values.
    void Refresh() { PopulateWithData(model); }

    virtual void AddBadgeToButton(const std::shared_ptr<Template>& /*badgePrefab*/, int /*count*/) {}
    virtual void RemoveBadgeFromButton() {}

protected:
    Model model;
};

/// The view of models of class T. It shows nothing of any other model.
template <class T> class DOVListViewEntryViewBase : public DOVListViewEntryBase
{
public:
    void PopulateWithData(Model argModel) final
    {
        model = std::move(argModel);
        if (const T* typed = TypedModel())
            Show(*typed);
    }

protected:
    T* TypedModel() const { return dynamic_cast<T*>(model.get()); }
    virtual void Show(const T& argModel) = 0;
};

class DOVListViewEntryViewSpacer : public DOVListViewEntryViewBase<KESListViewEntryModelSpacer>
{
protected:
    void Show(const KESListViewEntryModelSpacer&) override {}
};

} // namespace vorpex
