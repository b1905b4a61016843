/*
 * Checks how text becomes numbers and numbers become text.
 */
#include "engine/base/Strings.h"

#include <gtest/gtest.h>

TEST(StringsTest, NumbersAreReadWholeOrNotAtAll) {
    EXPECT_EQ(ParseInt(" +12\n"), 12);
    EXPECT_EQ(ParseFloat("-1.5e2"), -150);
    // 2147483648 is one more than an int of 32 bits holds, and +-1 has two signs.
    for (const char* text : {"", "1.0", "12x", "+-1", "2147483648"}) EXPECT_FALSE(ParseInt(text)) << text;
    for (const char* text : {"1,5", "nan", "inf", "1e99", "1 2"}) EXPECT_FALSE(ParseFloat(text)) << text;
}

TEST(StringsTest, NumbersAreWrittenAsPeopleWriteThem) {
    EXPECT_EQ(Concat(12.0, " ", 0.1f, " ", 3000000.0, " ", 1e300), "12 0.1 3000000 1e+300");
}
