#pragma once

#include "platform/text/TextBlock.h"
#include "platform/ui/Graphic.h"
#include "platform/ui/Layout.h"

namespace vorpex
{

/// A text in the interface. Fills the rectangle of its object, less the margins. Sizes are canvas units.
class TextLabel : public Graphic, public TextBlock, public LayoutSource
{
public:
    struct Margins {
        float left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Margins&) const = default;
        void Describe(FieldVisitor& fields);
    };
    void SetMargins(const Margins& argMargins);

    void SetTextMaterial(std::shared_ptr<Material> argMaterial) override
    {
        SetMaterial(std::move(argMaterial));
    }

    SizeWish GetSizeWish(Axis axis) const override;
    void Draw(DrawList& list) override;
    void Describe(FieldVisitor& fields) override;

protected:
    Rect TextBox() const override;
    void OnTextChanging() override { MarkLayout(); }

private:
    Margins margins;
};

} // namespace vorpex
