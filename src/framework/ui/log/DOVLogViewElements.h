#pragma once

#include "core/ui/KESMultiLayoutElementBase.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

/// One layout of the log view. Its rows are kept from one load to the next.
class DOVLogViewElements : public KESMultiLayoutElementBase
{
public:
    static constexpr float COLLAPSED_TEXT_HEIGHT = 500;

    Ref<Button> doneButton;
    Ref<Button> clearButton;
    Ref<Button> emailButton;
    Ref<Button> searchButton;
    Ref<InputField> searchInputField;

    void HideRowTemplate();
    /// The last statement stands at the top; the view scrolls to the first.
    void LoadEntries(const std::vector<std::string>& statements);
    /// Gives each row the height of its text, and folds the long ones.
    void FitRows();
    /// Shows only the rows that contain the text, in whatever case.
    void InputSearch(const std::string& text);
    void Describe(FieldVisitor& fields) override;

private:
    TextLabel& RowAt(std::size_t index);
    static void LogMessageClicked(const TextLabel& row);

    Ref<TextLabel> logViewTemplate; // with a button and a layout element beside it
    Ref<SceneObject> logViewLayout;
    Ref<ScrollView> logViewScroll;
    std::vector<Ref<TextLabel>> createdViews;
    std::size_t rowsInUse = 0;
};

} // namespace vorpex
