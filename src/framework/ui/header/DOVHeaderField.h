// One statistic of the header: its name and its value.
#pragma once

#include "platform/scene/Component.h"
#include "platform/ui/Forward.h"

#include <string>

namespace vorpex
{

/// Either label may be missing.
class DOVHeaderField : public Component
{
public:
    bool hasManualLayout = false; // the header leaves its labels where the template has them

    void Init(const std::string& argName, const std::string& argValue);
    void SetName(const std::string& argText);
    void SetValue(const std::string& argText);
    bool isVisible() const;
    void SetVisible(bool argIsVisible);

    /// The name ends at `argSplit` of the width, less the gap. Margin and gap are canvas units.
    void LayOutSideBySide(float argSplit, float argMargin, float argGap);
    /// The name stands above the value and takes this share of the height.
    void LayOutStacked(float argNameShare, float argMargin);

    void Describe(FieldVisitor& fields) override;

private:
    Ref<TextLabel> nameLabel;
    Ref<TextLabel> valueLabel;
};

} // namespace vorpex
