#include "game/battle/course/PeerText.h"

#include <gtest/gtest.h>

TEST(PeerText, FitsIntoALineWhateverAnotherDeviceSends) {
    // At most 40 characters, and none that break the line or reverse the direction of writing.
    const std::pair<std::string, std::string> cases[] = {{"Zoë 王", "Zoë 王"},
                                                         {"a\n\tb\x7f\u0085", "ab"},
                                                         {"\u202Ea\u2066b\u200F", "ab"},
                                                         {std::string(99, 'W'), std::string(40, 'W')},
                                                         {"a\xED\xA0\x80", "a\uFFFD\uFFFD\uFFFD"}};  // half of a UTF-16 pair
    for (const auto& [sent, shown] : cases) EXPECT_EQ(PeerText(sent), shown);
}
