/*
 * Fetches from a local test server and from files, and checks the body, the error, the progress
 * and the limit on size. A request moves on while the test steps frames, and nothing is finished
 * in the call that starts it. The server can hold back or cut off a reply part way, which lets a
 * test look at a request while it is still under way.
 */
#include "engine/web/Request.h"

#include <thread>

#include "engine/device/Device.h"
#include "support/EngineTest.h"
#include "support/LoopbackServer.h"

namespace {

using testing::HasSubstr;

class RequestTest : public EngineTest {
protected:
    std::shared_ptr<Request> Fetch(std::string address, uint64_t mostBytes = 1 << 20) {
        const auto request = Request::Get(std::move(address), mostBytes);
        // Even a request that is bound to fail, such as one with an empty address, reports so only
        // later. Callers can thus rely on having the request in hand before it is done.
        EXPECT_FALSE(request->IsDone());
        EXPECT_TRUE(StepUntil([&] { return request->IsDone(); }));
        return request;
    }

    LoopbackServer server;
};

TEST_F(RequestTest, FetchesFilesAndAddresses) {
    // The zero byte near the end would cut the body short if it were handled as a C string. The
    // space in the name must be escaped for the server but not for the file.
    const std::string bytes = std::string(300'000, 'x') + '\0' + "end";
    const std::string file = folder.Write("Intro 4b.json", bytes);
    server.Serve("/Intro%204b.json", {.body = bytes});
    const std::string moved = server.Serve("/old", {.body = "moved", .status = 302, .location = "/Intro%204b.json"});

    for (const std::string& address : {file, "file://" + file, server.Address("/Intro 4b.json"), moved}) {
        const auto request = Fetch(address);
        EXPECT_EQ(request->Error(), "") << address;
        EXPECT_TRUE(request->Body() == bytes) << address;
        EXPECT_EQ(request->BytesReceived(), std::ssize(bytes)) << address;
    }
}

TEST_F(RequestTest, AFailureHasAReasonAndNoBody) {
    const std::string secret = folder.Write("secret", "secret");
    // The temporary server is gone at the end of this statement, so nothing listens at its address
    // any more.
    const std::string nobodyThere = LoopbackServer().Address("/");
    // The reply of status 400 brings a page and the cut one brings four bytes, yet both must leave
    // the body empty. A redirect from the web to a local file is refused, so a server cannot make
    // the request read one.
    const std::pair<std::string, const char*> cases[] = {
        {server.Address("/missing"), "404"},
        {server.Serve("/bad", {.body = "An error page", .status = 400}), "400"},
        {server.Serve("/cut", {.body = "0123456789", .cutAfter = 4}), "partial"},
        {server.Serve("/leak", {.status = 302, .location = "file://" + secret}), "protocol"},
        {server.Serve("/round", {.status = 302, .location = "/round"}), "redirects"},
        {nobodyThere, "connect"},
        {secret + ".missing", "cannot read"},
        {"ftp://127.0.0.1/file", "neither"},
        {"", "neither"},
    };
    for (const auto& [address, reason] : cases) {
        const auto request = Fetch(address);
        EXPECT_THAT(request->Error(), HasSubstr(reason)) << address;
        EXPECT_EQ(request->Body(), "") << address;
    }
}

TEST_F(RequestTest, NoMoreIsTakenThanWasExpected) {
    const std::string body(100'000, 'x');
    // The server stops after 50,000 bytes and keeps the connection open, so the limit must act on
    // what has arrived and not wait for the end.
    const std::string endless = server.Serve("/endless", {.body = body, .holdAfter = 50'000});
    EXPECT_THAT(Fetch(endless, 1000)->Error(), HasSubstr("more than the expected 1000 bytes"))
        << "while it still sends";
    // The limit itself is still allowed: 100,000 bytes pass with a limit of 100,000 and fail with
    // 99,999, from the server and from a file alike.
    for (const std::string& address : {server.Serve("/long", {.body = body}), folder.Write("long", body).string()}) {
        EXPECT_TRUE(Fetch(address, body.size() - 1)->Failed()) << address;
        EXPECT_FALSE(Fetch(address, body.size())->Failed()) << address;
    }
}

TEST_F(RequestTest, WithoutANetworkNothingIsSent) {
    Device::SetReachability(Reachability::None);
    EXPECT_TRUE(Fetch(server.Serve("/time", {.body = "now"}))->Failed());
    // The failure must come before any connection, which an error returned by the server could not
    // show.
    EXPECT_THAT(server.Asked(), testing::IsEmpty());
}

TEST_F(RequestTest, ASlowOneShowsItsProgressAndHoldsUpNoOther) {
    const auto slow = Request::Get(server.Serve("/slow", {.body = std::string(1000, 'x'), .holdAfter = 250}), 1000);
    // 250 of 1000 bytes is exactly .25 in binary, so the comparison needs no tolerance.
    ASSERT_TRUE(StepUntil([&] { return slow->Progress() == .25f; }));
    EXPECT_EQ(slow->BytesReceived(), 250);
    EXPECT_EQ(Fetch(server.Serve("/quick", {.body = "quick"}))->Body(), "quick");
    EXPECT_FALSE(slow->IsDone());

    server.Release();
    ASSERT_TRUE(StepUntil([&] { return slow->IsDone(); }));
    EXPECT_EQ(slow->Body().size(), 1000u);
    EXPECT_EQ(slow->Status(), 200);
}

TEST_F(RequestTest, DroppingOneHangsUp) {
    auto request = Request::Get(server.Serve("/slow", {.body = "0123", .holdAfter = 2}), 4);
    ASSERT_TRUE(StepUntil([&] { return request->BytesReceived() == 2; }));
    ASSERT_EQ(server.OpenConnections(), 1);

    request.reset();
    // The server would hold this connection open by itself, so only dropping the request can close
    // it. The loop waits up to 5 seconds without stepping a frame, which shows that hanging up
    // does not depend on further steps.
    for (int i = 0; i < 1000 && server.OpenConnections() > 0; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    EXPECT_EQ(server.OpenConnections(), 0);
}

}  // namespace
