#include "engine/HexGrid.h"
