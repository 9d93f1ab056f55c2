#include <gtest/gtest.h>

#include "engine/base/Base64.h"
#include "engine/base/LetterCase.h"
#include "engine/base/UrlCode.h"

TEST(TextCodecs, ChangeTheCaseInBothAlphabets) {
    EXPECT_EQ(InCapitals("Ёжик: größe, čeština ї, đơn xưởng"), "ЁЖИК: GRÖßE, ČEŠTINA Ї, ĐƠN XƯỞNG");
    EXPECT_EQ(InSmallLetters("ЁЖИК: GRÖSSE, ČEŠTINA Ї №5"), "ёжик: grösse, čeština ї №5");
}

TEST(TextCodecs, EncodeForAddresses) {
    EXPECT_EQ(UrlEncoded("Jürgen+ 1.0"), "J%C3%BCrgen%2B%201.0");
    EXPECT_EQ(UrlDecoded("J%C3%bcrgen%2B+1.0"), "Jürgen+ 1.0");
    for (const char* broken : {"%", "%4", "a%zz", "%+1"}) EXPECT_EQ(UrlDecoded(broken), std::nullopt) << broken;
}

TEST(TextCodecs, CarryAnyBytesAsBase64) {
    for (const std::string& bytes : std::initializer_list<std::string>{"", "a", "ab", "abc", "\x01\xff\x00z"})
        EXPECT_EQ(Base64Decode(Base64Encode(bytes)), bytes);
    EXPECT_EQ(Base64Encode("ab"), "YWI=");
    for (const char* broken : {"YWI", "YWI=\n\n\n\n", "Y-I=", "===="}) EXPECT_EQ(Base64Decode(broken), std::nullopt) << broken;
}
