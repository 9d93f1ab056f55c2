#include <gtest/gtest.h>

#include "engine/base/LetterCase.h"

TEST(TextCodecs, ChangeTheCaseInBothAlphabets) {
    EXPECT_EQ(InCapitals("Ёжик: größe, čeština ї, đơn xưởng"), "ЁЖИК: GRÖßE, ČEŠTINA Ї, ĐƠN XƯỞNG");
    EXPECT_EQ(InSmallLetters("ЁЖИК: GRÖSSE, ČEŠTINA Ї №5"), "ёжик: grösse, čeština ї №5");
}
