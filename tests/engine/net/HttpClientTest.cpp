/*
 * Sends requests to small servers on this machine and checks what the callback gets: the echoed
 * request, an error status, a failure without any answer, or no call at all. Answers reach the
 * callback only while the scheduler runs what was posted to it, so a test that waits has to keep
 * calling runPosted().
 */
#include "engine/net/HttpClient.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/scene/Scheduler.h"
#include "support/LoopbackServer.h"
#include "support/waitFor.h"

using namespace engine;

namespace {

class HttpClientTest : public testing::Test {
protected:
    /// Sends it and waits for the answer, which must come once and on this thread.
    HttpResponse ask(HttpRequest request) {
        HttpResponse answer;
        int answers = 0;
        client.send(std::move(request), [&, main = std::this_thread::get_id()](const HttpResponse& response) {
            EXPECT_EQ(std::this_thread::get_id(), main);
            answer = response;
            ++answers;
        });
        EXPECT_TRUE(waitFor([&] { return answers > 0; }, [&] { scheduler.runPosted(); }));
        // Gives a second answer the chance to arrive, which the count would then show.
        scheduler.runPosted();
        EXPECT_EQ(answers, 1);
        return answer;
    }

    // Has to stand before the client: members are destroyed in reverse order, so it outlives the
    // client that uses it.
    Scheduler scheduler;
    HttpClient client{scheduler};
};

TEST_F(HttpClientTest, GetsAndPosts) {
    LoopbackServer echo([](auto& peer) { peer.answerHttp(peer.readHttp()); });
    HttpResponse got = ask({.url = echo.url() + "/list?page=1"});
    EXPECT_TRUE(got.succeeded);
    EXPECT_EQ(got.status, 200);
    EXPECT_TRUE(got.body.starts_with("GET /list?page=1 ")) << got.body;

    std::string body = "data={\"name\":\"a&b=英雄\"}";
    // No method is named. A request with a body goes out as POST, one without as GET.
    HttpResponse posted = ask({.url = echo.url() + "/login", .body = body});
    EXPECT_TRUE(posted.body.starts_with("POST /login ")) << posted.body;
    // The blank line ends the headers, so the body must arrive byte for byte, with "&" and "="
    // unescaped.
    EXPECT_TRUE(posted.body.ends_with("\r\n\r\n" + body)) << posted.body;
}

TEST_F(HttpClientTest, FailuresAreAnswersToo) {
    LoopbackServer server([](auto& peer) {
        if (peer.readHttp().starts_with("GET /error"))
            peer.answerHttp("sorry", "500 Internal Server Error");
        else
            peer.waitForEnd();
    });
    // An error status counts as failed but keeps its status and body.
    HttpResponse error = ask({.url = server.url() + "/error"});
    EXPECT_FALSE(error.succeeded);
    EXPECT_EQ(error.status, 500);
    EXPECT_EQ(error.body, "sorry");

    std::string nobody = "http://127.0.0.1:" + std::to_string(LoopbackServer::refusedPort());
    // A refused connection, a scheme other than HTTP, an empty address, and a server that stays
    // silent beyond the timeout of 0.05 seconds.
    for (const HttpRequest& request :
         {HttpRequest{.url = nobody}, HttpRequest{.url = "file:///etc/hostname"}, HttpRequest{.url = ""},
          HttpRequest{.url = server.url(), .timeout = 0.05f}}) {
        HttpResponse response = ask(request);
        EXPECT_FALSE(response.succeeded) << request.url;
        EXPECT_EQ(response.body, "") << request.url;
    }
}

TEST_F(HttpClientTest, NoAnswerReachesWhoCalledItOff) {
    std::atomic<int> asked = 0;
    LoopbackServer server([&](auto& peer) {
        peer.readHttp();
        ++asked;
        peer.answerHttp("late");
    });
    bool called = false;
    auto owner = std::make_unique<HttpClient>(scheduler);
    owner->send({.url = server.url()}, [&](const HttpResponse&) { called = true; });
    // The request is under way once the server has read it. Nothing posted has run yet, so an
    // answer that is already there must be dropped too.
    EXPECT_TRUE(waitFor([&] { return asked == 1; }));
    owner->shutDown();
    scheduler.runPosted();
    EXPECT_FALSE(called);

    // The client can be used again after shutDown(). This time its destructor has to call the
    // request off.
    owner->send({.url = server.url()}, [&](const HttpResponse&) { called = true; });
    EXPECT_TRUE(waitFor([&] { return asked == 2; }));
    owner.reset();
    scheduler.runPosted();
    EXPECT_FALSE(called);
}

}  // namespace
