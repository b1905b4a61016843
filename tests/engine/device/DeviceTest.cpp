/*
 * Checks how the culture is taken from the locale variables and which addresses may be opened.
 */
#include "engine/device/Device.h"

#include "support/EngineTest.h"
#include "support/Variable.h"

namespace {

using DeviceTest = EngineTest;

TEST_F(DeviceTest, TakesTheCultureFromTheLocale) {
    // LC_ALL outranks LANG, and the first entry of LANGUAGE outranks both unless the locale is C.
    const struct {
        const char *all, *lang, *language, *culture;
    } cases[] = {
        {"", "pt_BR.UTF-8", "", "pt-BR"},      {"de_DE@euro", "pt_BR", "", "de-DE"}, {"", "", "", "en-US"},
        {"", "en_GB.UTF-8", "ja:en_GB", "ja"}, {"C.UTF-8", "de_DE", "ja", "en-US"},
    };
    // POSIX ranks it between LC_ALL and LANG, so a value set on the machine would decide the cases
    // with an empty LC_ALL.
    const Variable messages("LC_MESSAGES", nullptr);
    for (const auto& [all, lang, language, culture] : cases) {
        const Variable locale[] = {{"LC_ALL", all}, {"LANG", lang}, {"LANGUAGE", language}};
        EXPECT_EQ(Device::CultureOfEnvironment(), culture) << all << ", " << lang << ", " << language;
    }
}

TEST_F(DeviceTest, OpensWebAddressesAndNothingElse) {
    // A leading space or a line break refuses the address, while a space inside is encoded.
    for (const char* address : {"", "http://", "file:///etc/passwd", "--help", "ftp://quay.example", "quay.example",
                                " https://quay.example", "https://quay.example/\nx"})
        EXPECT_FALSE(Device::OpenAddress(address)) << address;
    EXPECT_TRUE(Device::OpenAddress("HTTPS://quay.example/a b"));
    EXPECT_THAT(Device::OpenedAddresses(), testing::ElementsAre("HTTPS://quay.example/a%20b"));
}

}  // namespace
