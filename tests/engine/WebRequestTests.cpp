#include "engine/net/WebRequest.h"

#include "engine/core/World.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace engine;

namespace {

struct WebRequests : testing::Test {
    World world;

    void PlayUntil(const std::function<bool()>& isOver) {
        for (int frame = 0; !isOver(); ++frame) {
            ASSERT_LT(frame, 5000) << "nothing happens";
            world.Frame(0.001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // the other side needs real time
        }
    }
};

TEST_F(WebRequests, FailWithTheReasonWhenNobodyIsReached) {
    struct Case {
        const char* url;
        const char* reason;
    };
    const Case cases[] = {
        {"http://127.0.0.1:1/", "Failed to connect"},
        {"file:///etc/hostname", "\"file\" not supported"},
        {"", "URL"},
    };
    for (const Case& c : cases) {
        WebRequest request(c.url);
        request.Send();
        EXPECT_TRUE(world.web.IsBusy());
        PlayUntil([&] { return request.IsDone(); });
        EXPECT_NE(request.Error().find(c.reason), std::string::npos) << c.url << ": " << request.Error();
        EXPECT_EQ(request.Status(), 0);
        EXPECT_FALSE(world.web.IsBusy());
    }
}

} // namespace
