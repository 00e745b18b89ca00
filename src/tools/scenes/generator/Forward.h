/*
 * Declares the generator scene's classes by name, so that headers can refer to them without
 * including their definitions.
 */
#pragma once

#include "tools/scenes/Forward.h"

namespace vorpex
{

class GeneratorConfigPopup;
class GeneratorController;
class GeneratorParameterPanel;
class GeneratorPhaseButton;
class GeneratorPhaseLineItem;
class GeneratorPhaseListView;
class GeneratorPhaseSelectionDialog;
class GeneratorSelectFromListPopup;

} // namespace vorpex
