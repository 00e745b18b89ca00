// A loop over the arguments of a macro, for the short forms that turn C++ names into texts.
#pragma once

/// `VORPEX_FOR_EACH(STEP, context, a, b)` is `STEP(context, a) STEP(context, b)`, for up to 86 arguments.
#define VORPEX_FOR_EACH(step, context, ...)                                                                  \
    __VA_OPT__(VORPEX_RESCAN_64(VORPEX_FOR_FIRST(step, context, __VA_ARGS__)))

// A macro can't call itself, so each step leaves the next one unexpanded, and each rescan takes one step.
#define VORPEX_FOR_FIRST(step, context, first, ...)                                                          \
    step(context, first) __VA_OPT__(VORPEX_FOR_REST VORPEX_PARENTHESES(step, context, __VA_ARGS__))
#define VORPEX_FOR_REST() VORPEX_FOR_FIRST
#define VORPEX_PARENTHESES ()
#define VORPEX_RESCAN_64(...)                                                                                \
    VORPEX_RESCAN_16(VORPEX_RESCAN_16(VORPEX_RESCAN_16(VORPEX_RESCAN_16(__VA_ARGS__))))
#define VORPEX_RESCAN_16(...) VORPEX_RESCAN_4(VORPEX_RESCAN_4(VORPEX_RESCAN_4(VORPEX_RESCAN_4(__VA_ARGS__))))
#define VORPEX_RESCAN_4(...) VORPEX_RESCAN(VORPEX_RESCAN(VORPEX_RESCAN(VORPEX_RESCAN(__VA_ARGS__))))
#define VORPEX_RESCAN(...) __VA_ARGS__
