// The short form for listing fields in a Describe; platform/scene/Describe.h tells what that is for.
#pragma once

#include "platform/base/ForEachArgument.h"

/// `VORPEX_FIELDS(fields, width, height);` is `fields("width", width); fields("height", height);`
#define VORPEX_FIELDS(visitor, ...) (VORPEX_FOR_EACH(VORPEX_ONE_FIELD, visitor, __VA_ARGS__) void())
#define VORPEX_ONE_FIELD(visitor, field) visitor(#field, field),
