#pragma once

// FOR_EACH(macro, fixed, a, b, c) gives macro(fixed, a) macro(fixed, b) macro(fixed, c), for up to about 340 arguments.
#define FOR_EACH(macro, fixed, ...) __VA_OPT__(FOR_EACH_EXPAND(FOR_EACH_NEXT(macro, fixed, __VA_ARGS__)))
#define FOR_EACH_NEXT(macro, fixed, first, ...) macro(fixed, first) __VA_OPT__(FOR_EACH_AGAIN FOR_EACH_PARENS(macro, fixed, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_NEXT
#define FOR_EACH_PARENS ()
// Each rescan expands one more argument.
#define FOR_EACH_EXPAND(...) FOR_EACH_4(FOR_EACH_4(FOR_EACH_4(FOR_EACH_4(__VA_ARGS__))))
#define FOR_EACH_4(...) FOR_EACH_3(FOR_EACH_3(FOR_EACH_3(FOR_EACH_3(__VA_ARGS__))))
#define FOR_EACH_3(...) FOR_EACH_2(FOR_EACH_2(FOR_EACH_2(FOR_EACH_2(__VA_ARGS__))))
#define FOR_EACH_2(...) FOR_EACH_1(FOR_EACH_1(FOR_EACH_1(FOR_EACH_1(__VA_ARGS__))))
#define FOR_EACH_1(...) __VA_ARGS__
