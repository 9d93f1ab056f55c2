#pragma once

#include <algorithm>
#include <iterator>

// Spare: the largest and smallest element of a collection, or an empty value if it has none.
namespace SafeLinq {
template <class Collection>
auto Max(const Collection& collection) {
    const auto found = std::max_element(std::begin(collection), std::end(collection));
    return found == std::end(collection) ? typename Collection::value_type{} : *found;
}
template <class Collection>
auto Min(const Collection& collection) {
    const auto found = std::min_element(std::begin(collection), std::end(collection));
    return found == std::end(collection) ? typename Collection::value_type{} : *found;
}
template <class Collection, class Predicate>
int Count(const Collection& source, const Predicate& predicate) {
    return int(std::count_if(std::begin(source), std::end(source), predicate));
}
}
