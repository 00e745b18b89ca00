// All helpers of KESUtil. Include the one that you need where you know it.
#pragma once

#include "core/foundation/KESUtilCalendar.h"
#include "core/foundation/KESUtilData.h"
#include "core/foundation/KESUtilDevice.h"
#include "core/foundation/KESUtilJson.h"
#include "core/foundation/KESUtilMesh.h"
#include "core/foundation/KESUtilScene.h"
#include "core/foundation/KESUtilXml.h"
