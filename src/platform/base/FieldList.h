// The short forms for listing fields in a Describe; platform/scene/Describe.h tells what that is for.
#pragma once

#include "platform/base/ForEachArgument.h"

/// `VORPEX_FIELDS(fields, width, height);` is `fields("width", width); fields("height", height);`
#define VORPEX_FIELDS(visitor, ...) (VORPEX_FOR_EACH(VORPEX_ONE_FIELD, visitor, __VA_ARGS__) void())
#define VORPEX_ONE_FIELD(visitor, field) visitor(#field, field),

/// The same for fields that the file must set: one left empty is reported when the file loads, so code uses
/// them without an `if`.
#define VORPEX_REQUIRED_FIELDS(visitor, ...)                                                                 \
    (VORPEX_FOR_EACH(VORPEX_ONE_REQUIRED_FIELD, visitor, __VA_ARGS__) void())
#define VORPEX_ONE_REQUIRED_FIELD(visitor, field) visitor.Required(#field, field),
