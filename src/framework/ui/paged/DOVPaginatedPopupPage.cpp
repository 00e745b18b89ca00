/*
 * Shows or hides one page through its canvas group and active state, and gives access to its text
 * and its button's label. The popup sets both states through SetShown, but during a cross-fade
 * writes the group's alpha directly.
 */
#include "framework/ui/paged/DOVPaginatedPopupPage.h"

#include "core/ui/widgets/Buttons.h"
#include "core/ui/widgets/KESRawImageLoaders.h"
#include "platform/scene/SceneObject.h"
#include "platform/ui/CanvasGroup.h"
#include "platform/ui/Image.h"
#include "platform/ui/TextLabel.h"

namespace vorpex
{

VORPEX_COMPONENT(DOVPaginatedPopupPage);

// Adds the group on first use, so a page's template need not have one.
CanvasGroup& DOVPaginatedPopupPage::group() const
{
    return Object().GetOrAddComponent<CanvasGroup>();
}

void DOVPaginatedPopupPage::SetShown(bool isShown)
{
    group().alpha = isShown ? 1 : 0;
    Object().SetActive(isShown);
}

// Gives a reference, so copy the text to keep it across SetPageText.
const std::string& DOVPaginatedPopupPage::pageText() const
{
    return textLabel->Text();
}

void DOVPaginatedPopupPage::SetPageText(const std::string& text)
{
    textLabel->SetText(text);
}

const std::string& DOVPaginatedPopupPage::pageButtonLabelText() const
{
    return pageButton->label->Text();
}

void DOVPaginatedPopupPage::SetPageButtonLabelText(const std::string& text)
{
    pageButton->label->SetText(text);
}

void DOVPaginatedPopupPage::Describe(FieldVisitor& fields)
{
    Component::Describe(fields);
    // Named by hand, because the field is called pageText here while the member is textLabel.
    fields("pageText", textLabel);
    VORPEX_FIELDS(fields, pageImage, pageRawImageLoader, pageButton);
}

} // namespace vorpex
