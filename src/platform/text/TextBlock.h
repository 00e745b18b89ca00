#pragma once

#include "platform/draw/Forward.h"
#include "platform/draw/Material.h"
#include "platform/text/TextLayout.h"

#include <optional>
#include <string>
#include <vector>

namespace vorpex
{

/// What all texts on the screen have in common, in the interface and in the world. A text with its style. It
/// is measured and its letters are placed when somebody first needs that, and again only after the text, its
/// style, its box or the fallback fonts have changed. `GetComponent<TextBlock>()` finds either kind.
class TextBlock
{
public:
    virtual ~TextBlock() = default;

    const std::string& Text() const { return text; }
    void SetText(std::string argText);
    const TextStyle& Style() const { return style; }
    void SetStyle(const TextStyle& argStyle);
    /// For single changes: `label.ChangeStyle().maximumSize = 12;`
    TextStyle& ChangeStyle();

    /// Outline and underlay; null means plain letters. See GlyphField for the names.
    virtual void SetTextMaterial(std::shared_ptr<Material> material) = 0;

    const TextLayout& Layout() const;
    /// At the style's size, wrapped at this width when it is above zero.
    Vector2 PreferredSize(float maximumWidth = 0) const;
    /// What the letters cover, in the object's own space.
    Rect TextBounds() const { return Layout().Bounds(); }
    /// The ID of the link at a point of the object's own space; null when there is none.
    const std::string* LinkAt(Vector2 localPoint) const { return Layout().LinkAt(localPoint); }

protected:
    /// Where the text goes, in the object's own space.
    virtual Rect TextBox() const = 0;
    /// Text or style are about to change.
    virtual void OnTextChanging() {}
    void DrawText(DrawList& list, const Affine2D& transform, Color color, const Material* material) const;
    void DescribeText(FieldVisitor& fields);

private:
    std::string text;
    TextStyle style;

    /// What a layout or a size was made from.
    struct Source {
        std::string text;
        TextStyle style;
        int fallbacks = -1;
    };
    bool IsPresent(const Source& source) const;
    struct Made : Source {
        Rect box;
        TextLayout layout;
    };
    mutable std::optional<Made> made;
    struct Measured : Source {
        float maximumWidth = 0;
        Vector2 size;
    };
    // Cached, because layout groups ask for both sizes several times in one pass.
    mutable std::optional<Measured> unwrapped;
    mutable std::optional<Measured> wrapped;
};

} // namespace vorpex
