/*
 * Declares the tools' interface classes, so that headers can use pointers and references to them
 * without including their definitions.
 */
#pragma once

#include "engine/Forward.h"
#include "platform/draw/Forward.h"
#include "platform/ui/Forward.h"

namespace vorpex
{

class AnalysisPanel;
class BoardViewport;
class BubblePalette;
class BubbleToolsControllerBase;
class BubbleToolsDefinitions;
class PaletteButton;
class ToolDialog;
class ToolDiscardDialog;
class ToolFileDialog;
class ToolsBubbleView;
class ToolWindow;
class TryOutBar;

} // namespace vorpex
