/*
 * Checks how commands are written, sent, answered and read back. A message describes its fields
 * once in Serialize, and the archive passed in decides whether they are written to JSON or read
 * from it. The Commands fixture runs an HTTP server on its own thread and registers a handler that
 * collects replies; tests send a message through the NetworkManager singleton and wait for the
 * handler to receive it. Other tests cover the time limit and the loading of raw picture bytes.
 */
#include "net/command/NetworkManager.h"

#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/TestServer.h"
#include "utility/EncryptUtility.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

using engine::Json;

namespace {

struct Score : ISerializable {
    void Serialize(IArchive& ar) override {
        ar.DoSomething("points", points);
        ar.DoSomething("lines", lines);
    }
    std::int64_t points = 0;
    std::vector<int> lines;
};

struct ScoreMessage : ProtocolMessage {
    ScoreMessage() : ProtocolMessage("score") {}
    // The base class's fields must go through the archive as well; without that call the uuid
    // compared in the tests would be lost.
    void Serialize(IArchive& ar) override {
        ProtocolMessage::Serialize(ar);
        ar.DoSomething("CmdId", Id);
        ar.DoSomething("best", best);
        ar.DoSomething("others", others);
    }
    Score best;
    std::vector<Score> others;
};

struct ScoreHandler : INetworkHandlerBase {
    void Execute(const Json& reply) override { replies.push_back(reply); }
    const ProtocolMessage& GetProtocolMessage() const override { return message; }
    ScoreMessage message;
    std::vector<Json> replies;
};

TEST(Archives, ReadWhatTheyWrite) {
    ScoreMessage message;
    message.uuid = "7";
    // This number doesn't fit into 32 bits, so a narrower step on the way would show.
    message.best.points = 5'000'000'000;
    message.best.lines = {1, 2};
    // The first element keeps its defaults, so an empty entry has to survive the round trip too.
    message.others.resize(2);
    message.others[1].lines = {3};
    Json json = Json::object();
    ArchiveO writer(json);
    message.Serialize(writer);
    ScoreMessage copy;
    ArchiveI reader(json);
    copy.Serialize(reader);
    Json again = Json::object();
    ArchiveO secondWriter(again);
    // The copy is written out again because comparing two JSON values covers all fields at once,
    // nested ones included.
    copy.Serialize(secondWriter);
    EXPECT_EQ(again, json);
    EXPECT_EQ(copy.best.points, 5'000'000'000);

    Score score;
    // Numbers may come as text: "12" reads as 12. The list stops at "x", so the 3 behind it is
    // dropped as well.
    const Json texts{{"points", "12"}, {"lines", {"1", "x", "3"}}};
    ArchiveI textReader(texts);
    score.Serialize(textReader);
    EXPECT_EQ(score.points, 12);
    EXPECT_EQ(score.lines, std::vector{1}) << "up to what is no number";
}

// A server that sends every command back.
struct Commands : testing::Test {
    Commands() {
        const std::string score = R"("field": [
            {"name": "HTTPUUID", "number": 1, "type": "TYPE_STRING", "label": "LABEL_OPTIONAL"},
            {"name": "CmdId", "number": 2, "type": "TYPE_STRING", "label": "LABEL_OPTIONAL"},
            {"name": "best", "number": 3, "type": "TYPE_MESSAGE", "typeName": ".Score", "label": "LABEL_OPTIONAL"}]})";
        // Request and respond share the same fields and numbers, so the bytes of a request sent
        // straight back can be read as a respond. The schema has no field for others, which the
        // messages sent here leave empty.
        files["json/protos.txt"] = R"({"name": "protos", "messageType": [{"name": "Score", "field": [
            {"name": "points", "number": 1, "type": "TYPE_INT64", "label": "LABEL_OPTIONAL"},
            {"name": "lines", "number": 2, "type": "TYPE_INT32", "label": "LABEL_REPEATED"}]},
            {"name": "score_request", )" +
            score + R"(, {"name": "score_respond", )" + score + "]}";
        game.world.content.SetReader(ReadFrom(files));
        game.world.application.isOnline = true;
        // JSON goes back unchanged. The binary form goes back as Base64 text, which is the form
        // the client has to decode.
        server.Post("/score", [](const httplib::Request& request, httplib::Response& response) {
            const bool isJson = request.get_header_value("Content-Type") == "application/json";
            response.set_content(
                isJson ? request.body : EncryptUtility::ToBase64(request.body), "text/plain");
        });
        server.set_keep_alive_max_count(1); // or it waits for more when it is stopped
        server.Get("/icon", [](const httplib::Request&, httplib::Response& response) {
            response.set_content("bytes", "image/png");
        });
        // Binding comes before the thread starts, because the free port it picks is part of the
        // address the tests use.
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1")) + "/";
        listening = std::thread([this] { server.listen_after_bind(); });
        // Requests, and the stop in the destructor, need a server that is already running.
        while (!server.is_running())
            std::this_thread::yield();
        NetworkManager::Instance().RegisterHandler(handler);
    }
    ~Commands() override {
        // Stopping makes the listening call return, so the join can finish. A thread destroyed
        // without being joined would end the whole program.
        server.stop();
        listening.join();
    }

    std::map<std::string, std::string> files;
    httplib::Server server;
    std::thread listening;
    std::string address;
    TestGame game;
    ScoreHandler handler;
};

TEST_F(Commands, GoToTheirHandlersInBothForms) {
    NetworkManager& network = NetworkManager::Instance();
    ScoreMessage message;
    message.best.points = 12;
    message.best.lines = {4, 5};
    EXPECT_FALSE(network.Send(message)) << "to no server";
    network.SetServerURL(ServerType::Game, address);
    for (const CmdSendType type : {CmdSendType::Json, CmdSendType::Protobuf}) {
        // Without this, the reply to the JSON pass would satisfy the wait of the Protobuf pass at
        // once.
        handler.replies.clear();
        message.SendType = type;
        EXPECT_TRUE(network.Send(message));
        // A second send of the same command is refused until the first is answered. The next pass
        // of the loop shows that the reply frees it again.
        EXPECT_FALSE(network.Send(message)) << "one is under way";
        WaitFor([&] { return !handler.replies.empty(); });
        ASSERT_EQ(handler.replies.size(), 1u) << engine::NameOf(type);
        ScoreMessage reply;
        ArchiveI ar(handler.replies[0]);
        reply.Serialize(ar);
        EXPECT_EQ(reply.uuid, message.uuid);
        EXPECT_EQ(reply.best.points, 12);
        EXPECT_EQ(reply.best.lines, (std::vector{4, 5}));
    }
}

TEST_F(Commands, RunOutOfTimeWithoutAReply) {
    NetworkManager& network = NetworkManager::Instance();
    // The server has no page under this path, so the handler gets no echo and the time limit has
    // to end the command.
    network.SetServerURL(ServerType::Rank, address + "nobody/");
    ScoreMessage message;
    message.Server = ServerType::Rank;
    EXPECT_TRUE(network.Send(message));
    // Nothing has come after 29 seconds, and after 31 the handler gets a reply made up on the
    // client, with Code 1. The limit therefore lies between the two.
    game.Play(29);
    EXPECT_TRUE(handler.replies.empty());
    game.Play(2);
    EXPECT_EQ(handler.replies, std::vector{Json({{"Code", 1}})});
}

TEST_F(Commands, BringPictures) {
    std::string icon;
    // The callback gets the body as it came: "bytes" is no real picture, in spite of its content
    // type.
    NetworkManager::Instance().GetUrlImage(address + "icon", [&](const std::string& bytes) { icon = bytes; });
    WaitFor([&] { return !icon.empty(); });
    EXPECT_EQ(icon, "bytes");
}

} // namespace
