/*
 * Declares the text types for headers that only refer to them.
 */
#pragma once

namespace vorpex
{

class Font;
class SpriteSet;
class TextBlock;
class TextLabel;
class TextLayout;
class WorldText;
struct TextStyle;

} // namespace vorpex
