#pragma once

#include "framework/lists/entries/DOVListViewEntryBase.h"
#include "platform/ui/Forward.h"
#include "services/ads/views/BannerAdElements.h"

#include <map>

namespace vorpex
{

class KESTMPButton;

/// A titled list on one kind of screen, with its own view of every entry.
class DOVListViewElements : public BannerAdElements
{
public:
    using Views = std::vector<Ref<DOVListViewEntryBase>>;
    enum class Align { Nearest, WithTop };

    /// Scrolling is reported only while the entries don't all fit.
    void Init(const Listener<>& onDone, Listener<Vector2> onScrolled);
    void SetLabelStrings(const std::string& title, const std::string& doneText);
    /// Shows the reset button, if this layout has one, and adds the action to it.
    void ConfigureResetButton(const std::string& title, const Listener<>& action);

    /// Views of an earlier call stay but are forgotten: call ClearEntries before refilling.
    void AddEntries(const DOVListViewEntryModels& models);
    void ClearEntries();
    void Refresh();
    /// In the order of the models; empty where no template matched.
    const Views& entryViews() const { return views; }

    ScrollView& scrollRect() const { return *scrollView; }
    /// Scrolls an entry into view. The alignment matters for one that lies below the window.
    void FocusOnEntry(const DOVListViewEntryBase& view, float duration, Align align);
    void FocusOnEntry(const DOVListViewEntryModelBase& model, float duration, Align align);
    void ResetScrollRect();

    void Describe(FieldVisitor& fields) override;

protected:
    void OnEnabled() override { Refresh(); }
    void OnBannerAdChanged() override { FitBelowHeaderArea(); }

private:
    void FitBelowHeaderArea();
    void BuildTemplateTable();
    DOVListViewEntryBase* CreateView(const DOVListViewEntryModelBase& model);

    std::vector<std::shared_ptr<Template>> viewElementPrefabs; // one for each class of view
    Ref<TextLabel> titleLabel;
    Ref<Button> doneButton;
    Ref<TextLabel> doneButtonLabel;
    Ref<KESTMPButton> resetButton; // optional
    Ref<ScrollView> scrollView;
    Ref<RectTransform> headerArea; // holds the banner; a covering layout with a banner needs both areas
    Ref<RectTransform> scrollArea;

    std::map<std::type_index, std::shared_ptr<Template>> viewPrefabsByType;
    Views views;
};

} // namespace vorpex
