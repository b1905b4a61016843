/*
 * Turns text into moments and periods and compares the text or ticks that come back. Parsed text
 * and Text() follow the zone in TZ, which the fixture sets before each test, so text that names
 * its own zone is expected shifted by that offset. One test puts Berlin's rules in its place to
 * check periods across both clock changes.
 */
#include "engine/device/DateTime.h"

#include <gtest/gtest.h>

#include "support/Variable.h"

namespace {

// Two hours ahead of UTC all the year, written so that it needs no zone files.
class DateTimeTest : public testing::Test {
protected:
    // POSIX counts offsets west of Greenwich as positive, hence the minus for a zone that is
    // ahead.
    const Variable zone{"TZ", "QQQ-2"};
};

std::string Reread(std::string_view text) {
    const auto moment = DateTime::Parse(text);
    return moment ? moment->Text() : "none";
}

TEST_F(DateTimeTest, ReadsWhatSavesAndTimeServicesWrite) {
    // Slashes put the month first, dots the day. Text with a zone is moved to local time: 10:00 at
    // -03:30 is 13:30 in UTC and 15:30 here, and 23:30Z on the last of December falls into the
    // next year.
    const std::pair<const char*, const char*> cases[] = {
        {"03/04/2026 05:06:07", "03/04/2026 05:06:07"},
        {"01/01/0001 00:00:00", "01/01/0001 00:00:00"},
        {"12/31/9999 23:59:59", "12/31/9999 23:59:59"},
        {" 3/4/2026\r\n", "03/04/2026 00:00:00"},
        {"3/4/2026 12:30 AM", "03/04/2026 00:30:00"},
        {"3/4/2026 12:30:01 pm", "03/04/2026 12:30:01"},
        {"3/4/2026 6:30 PM", "03/04/2026 18:30:00"},
        {"04.03.2026 18:30", "03/04/2026 18:30:00"},
        {"2024-02-29T18:30:05.9999999999", "02/29/2024 18:30:05"},
        {"2026-12-31T23:30Z", "01/01/2027 01:30:00"},
        {"2026-03-04 10:00:00-03:30", "03/04/2026 15:30:00"},
        {"Thu, 24 Dec 2026 18:30:05 GMT", "12/24/2026 20:30:05"},
        {"March 4, 2026", "03/04/2026 00:00:00"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(Reread(text), expected) << text;
}

TEST_F(DateTimeTest, SummerTimeChangesNoPeriodThatIsCountedInUniversalTime) {
    const Variable berlin("TZ", "CET-1CEST,M3.5.0,M10.5.0/3");
    // In March the clock jumps from 02:00 to 03:00, so 01:50 to 03:10 is 20 minutes. In October
    // the hour from 02:00 runs twice, so the same readings lie 80 + 60 = 140 minutes apart.
    const struct {
        const char *from, *to;
        double minutes;
    } cases[] = {
        {"03/29/2026 01:50:00", "03/29/2026 03:10:00", 20},
        {"03/29/2026 00:50:00Z", "03/29/2026 03:10:00", 20},
        {"10/25/2026 00:50:00Z", "10/25/2026 01:10:00Z", 20},
        {"10/25/2026 01:50:00", "10/25/2026 03:10:00", 140},
    };
    for (const auto& [from, to, minutes] : cases)
        EXPECT_EQ((*DateTime::ParseUniversal(to) - *DateTime::ParseUniversal(from)).TotalMinutes(), minutes) << from;
    // Both moments read 02:50, an hour apart: local text alone cannot tell them apart.
    EXPECT_EQ(Reread("10/25/2026 00:50:00Z"), "10/25/2026 02:50:00");
    EXPECT_EQ(Reread("10/25/2026 01:50:00Z"), "10/25/2026 02:50:00");
}

TEST_F(DateTimeTest, RefusesWhatIsNoMoment) {
    for (const char* text : {"", "now", "02/29/2026", "24/12/2026", "01/01/0000", "2026-03-04T", "2026-03-04T24:00",
                             "2026-03-04 10:00 tomorrow", "3/4/2026 13:00 PM", "2026-03-04T10:00+", "03/04/20261",
                             "{\"now\": \"2026-03-04T10:00Z\"}"})
        EXPECT_EQ(Reread(text), "none") << text;
}

TEST_F(DateTimeTest, TheDebugDateHasItsDayFirst) {
    EXPECT_EQ(DateTime::ParseDayMonthYear("04/03/2026"), DateTime::Of(2026, 3, 4));
    EXPECT_FALSE(DateTime::ParseDayMonthYear("4/3/2026"));
    EXPECT_FALSE(DateTime::ParseDayMonthYear("04/03/2026 10:00"));
}

TEST_F(DateTimeTest, CountsTicksFromYearOneAndStopsAtBothEnds) {
    EXPECT_EQ(DateTime::Of(1970, 1, 1)->ticks, 621'355'968'000'000'000);
    // Date() drops the 23 hours, and the leap day makes it two days to the first of March.
    EXPECT_EQ((*DateTime::Of(2024, 3, 1, 0, 0, 1) - DateTime::Of(2024, 2, 28, 23)->Date()).Text(), "2.00:00:01");
    EXPECT_EQ(DateTime{} - Duration::FromDays(1), DateTime{});
    EXPECT_EQ((*DateTime::Of(2026, 1, 1) + Duration::FromDays(1e30)).Text(), "12/31/9999 23:59:59");
    EXPECT_NEAR((DateTime::Now() - DateTime::UtcNow()).TotalHours(), 2, .01);
}

TEST(DurationTest, ItsTextReadsBack) {
    // Reading back has to give an equal period, so FromSeconds(.0004) must already be zero. One
    // tick is the seventh decimal of a second.
    const std::pair<Duration, const char*> cases[] = {
        {{}, "00:00:00"},
        {Duration::FromHours(49.5), "2.01:30:00"},
        {Duration::FromSeconds(-61.25), "-00:01:01.2500000"},
        {Duration::FromSeconds(.0004), "00:00:00"},
        {{Duration::DAY + 1}, "1.00:00:00.0000001"},
    };
    for (const auto& [duration, text] : cases) {
        EXPECT_EQ(duration.Text(), text);
        EXPECT_EQ(Duration::Parse(text), duration) << text;
    }
    // The days and the sign are dropped: 49.5 hours leave 1.5.
    EXPECT_EQ(Duration::FromHours(-49.5).ClockText(), "01:30:00");
    for (const char* text : {"", "-", "24:00:00", "00:60", "1.", "1.2", "00:00:00.", "9999999.00:00:00", "1:00 h"})
        EXPECT_FALSE(Duration::Parse(text)) << text;
}

}  // namespace
