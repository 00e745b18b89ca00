/*
 * Declares the interface types by name alone, so that headers which only point or refer to them
 * needn't include their definitions.
 */
#pragma once

#include "platform/draw/Forward.h"

namespace vorpex
{

class Button;
class Canvas;
class CanvasGroup;
class CanvasScaler;
class DropDown;
class EventSystem;
class Graphic;
class Image;
class InputField;
class LayoutElement;
class PointerHandler;
class PointerTrigger;
class RawImage;
class RecyclingList;
class Scrollbar;
class ScrollView;
class Selectable;
class Slider;
class TextLabel;
class Toggle;
class ToggleGroup;
struct PointerEvent;

} // namespace vorpex
