/*
 * Checks which addresses are handed to the browser and that a moment survives being stored as
 * text.
 */
#include "platform/device/device.h"

#include <gtest/gtest.h>

#include "platform/log.h"

using namespace platform;
using namespace std::chrono_literals;

TEST(Device, OpensOnlyWebPages) {
    Log log;
    log.printFrom = Log::Level::error;
    Device device(log);
    std::string opened;
    // Collects the addresses instead of opening them. Of the nine, two arrive, unchanged: the
    // scheme may be in capitals, but a space or a line break spoils an address.
    device.browser = [&](const std::string& address) { opened += address + " "; };
    for (const char* address : {"https://example.org/a?b=c", "HTTP://example.org", "file:///etc/passwd", "javascript:1",
                                "https://a b", "https://a\n", "-version", "", "httpx://a"})
        device.openPage(address);
    EXPECT_EQ(opened, "https://example.org/a?b=c HTTP://example.org ");
}

TEST(Device, StoredMomentsSurviveAndUnreadableOnesAreOld) {
    const Moment moment = Moment(1'700'000'000s + 1234567us);
    const std::string text = toStoredText(moment);
    EXPECT_EQ(text, "-8585016068842430138");
    EXPECT_EQ(momentFromStoredText(text), moment);
    // Whatever can't be read gives the default moment, including a trailing blank, a number too
    // long for 64 bits, and the plain numbers 0 and -1.
    for (const char* broken : {"", "soon", "12 ", "99999999999999999999999", "0", "-1"})
        EXPECT_EQ(momentFromStoredText(broken), Moment{}) << broken;
}
