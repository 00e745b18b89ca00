// What a designer would object to in a popup, found without drawing it.
#pragma once

#include "platform/scene/SceneObject.h"

#include <string>
#include <vector>

namespace vorpex
{

/// One line for each fault of what shows below this interface object, with the place:
/// - a text, or a graphic that takes touches, reaches beyond the safe area. Ornaments take no touches, and a
///   background that covers the whole safe area may go on beyond it;
/// - a text is shortened, larger than its box, or partly hidden by a mask that doesn't scroll;
/// - a word is too wide for its line, and goes on in the next;
/// - a text is the placeholder of a missing translation.
std::vector<std::string> FindPopupFaults(const SceneObject& popup);

} // namespace vorpex
