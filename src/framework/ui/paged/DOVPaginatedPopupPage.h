#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

class KESTMPButton;
class RawImageLoader;

/// One page of a paged popup. The popup only fades its pages. Their parts are optional, for whoever fills
/// them by code.
class DOVPaginatedPopupPage : public Component
{
public:
    Ref<Image> pageImage;
    Ref<RawImageLoader> pageRawImageLoader;
    Ref<KESTMPButton> pageButton;

    CanvasGroup& group() const;
    /// Opaque and active, or clear and inactive.
    void SetShown(bool isShown);

    // Only for a page that has the text, or the button.
    const std::string& pageText() const;
    void SetPageText(const std::string& text);
    const std::string& pageButtonLabelText() const;
    void SetPageButtonLabelText(const std::string& text);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> textLabel;
};

} // namespace vorpex
