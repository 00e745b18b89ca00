#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

/// One statistic of the header: its name and its value. Either label may be missing.
class DOVHeaderField : public Component
{
public:
    bool hasManualLayout = false; // the header leaves its labels where the template has them

    void Init(const std::string& name, const std::string& value);
    void SetName(const std::string& text);
    void SetValue(const std::string& text);
    bool isVisible() const;
    void SetVisible(bool isVisible);

    /// The name ends at `split` of the width, less the gap. Margin and gap are canvas units.
    void LayOutSideBySide(float split, float margin, float gap);
    /// The name stands above the value and takes this share of the height.
    void LayOutStacked(float nameShare, float margin);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> nameLabel;
    Ref<TextLabel> valueLabel;
};

} // namespace vorpex
