// Bubbles as pictures within a goal's text: tags for the sprites in assets/data/sprites/BubbleIcons.json.
#pragma once

#include <string>

namespace vorpex
{

enum class BubbleColorNameID;
enum class BubbleType;
enum class BulletBubbleType;

// Each answers "[Error]" for what has no picture.
std::string GetFontSpriteTagForBubbleColor(BubbleColorNameID color);
std::string GetFontSpriteTagForBubbleType(BubbleType type);
std::string GetFontSpriteTagForBulletType(BulletBubbleType type);

} // namespace vorpex
