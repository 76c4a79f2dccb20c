/*
 * Fills in the feedback form as a player would and reads the letter that the test server has
 * stored in its folder. The tests cover the choice of issue and sort, the address that is typed or
 * registered, and the mail program with the form as its substitute. Sending runs beside the game,
 * so a letter has to be waited for before it is checked.
 */
#include "lobby/feedback/FeedBackController.h"

#include "config/MapSettingConfig.h"
#include "engine/core/Json.h"
#include "engine/net/WebRequest.h"
#include "framework/RoutineUtil.h"
#include "lobby/feedback/FeedBackMail.h"
#include "tests/TestServer.h"
#include "tests/WindowGame.h"
#include "ui/windows/UIManager.h"
#include "userdata/UserBasicData.h"

#include <fstream>

using namespace engine;

namespace {

struct Letters : WindowGame {
    Letters() {
        std::filesystem::remove_all(serverFolder);
        std::filesystem::create_directories(serverFolder);
        server.Connect(world);
        RoutineUtil::Init();
    }

    // Numbers count from 1. The file may be absent or half written while the server works; parsing
    // without exceptions then gives something that is no object, and the wait goes on.
    Json WaitForLetter(std::size_t number) {
        Json letters;
        WaitFor([&] {
            std::ifstream file(serverFolder + "/feedback.json");
            letters = file ? Json::parse(file, nullptr, false) : Json();
            return letters.is_object() && letters["All"].size() >= number;
        });
        return letters["All"][number - 1];
    }
    void Type(const char* field, const std::string& text) {
        Press(field);
        world.input.Type(text);
        // A frame of no length lets the game take in the text without moving its clock.
        world.Frame(0);
    }

    // Has to be declared before the server, which is built from it, as members are initialised in
    // the order of their declaration.
    const std::string serverFolder = testing::TempDir() + "letters";
    const TestServer server{serverFolder};
};

TEST_F(Letters, TellTheKindAndTheSortOfAnIssue) {
    const struct {
        const char *issue, *sort, *content;
    } cases[] = {
        {"Item[1]", "Item[2]", R"({"l1":"A purchase","l2":"I was charged twice","l3":"Hello"})"},
        {"Item[5]", nullptr, R"({"l1":"An idea or a wish","l2":"","l3":"Hello"})"}};
    // Counts the forms that have reported their sending, and so is also the number of the letter
    // to wait for: 1 in the first round, 2 in the second.
    std::size_t sent = 0;
    for (const auto& c : cases) {
        UIManager::Instance().OpenFeedBackUI([&sent] { ++sent; });
        Play(0.5);
        Press("Issue");
        Press(c.issue);
        if (c.sort) {
            EXPECT_THROW(Press("Send"), std::runtime_error) << "first the sort";
            Press("Sort");
            Press(c.sort);
        }
        Type("Letter/Text", "Hello");
        if (sent == 0) { // the next form knows the address
            Press("Send");
            EXPECT_TRUE(IsOpen("feedback")) << "there is no address yet";
            Type("Letter/Email", "me@penny.example");
            Play(3); // until the warning has gone
        }
        Press("Send");
        EXPECT_TRUE(IsOpen(""));
        const Json letter = WaitForLetter(sent);
        EXPECT_EQ(letter["content"], c.content);
        // The field misc is a string that itself holds JSON, so it is parsed a second time.
        EXPECT_EQ(Json::parse(letter["misc"].get<std::string>())["Email"], "me@penny.example");
    }
}

TEST_F(Letters, ComeFromTheRegisteredAddressUntilItIsChanged) {
    UserBasicData& player = UserBasicData::Instance();
    player.HasRegisterMail = true;
    player.MailAddress = "me@penny.example";
    UIManager::Instance().OpenFeedBackUI();
    Play(0.5);
    Press("Issue");
    Press("Item[5]");
    // The registered address is locked until Modify is pressed. Typing then needs no press on the
    // field and adds to the end of what is there.
    EXPECT_THROW(Type("Letter/Email", "x"), std::runtime_error);
    Press("Modify");
    const std::string more = ".org";
    world.input.Type(more);
    Press("Save");
    EXPECT_EQ(player.MailAddress, "me@penny.example.org");
    Press("Send");
    const Json letter = WaitForLetter(1);
    EXPECT_EQ(Json::parse(letter["misc"].get<std::string>())["Email"], "me@penny.example.org");
}

TEST_F(Letters, GoToTheMailProgramOrElseToTheForm) {
    FeedBackMail& mail = FeedBackMail::Instance();
    mail.Write();
    ASSERT_EQ(pages.size(), 1u);
    EXPECT_TRUE(pages[0].starts_with("mailto:help@zelvora.example?subject=Slots_")) << pages[0];
    // Blanks, brackets and quotes would break the link, so they may occur only in escaped form.
    EXPECT_EQ(pages[0].find_first_of(" <>\""), std::string::npos) << pages[0];
    const std::string machine = WebRequest::Escape("<br />LastMachineName :Never entered any machine.<br />");
    EXPECT_NE(pages[0].find(machine), std::string::npos) << pages[0];
    // Leaving the game is the sign that a mail program has opened, so no form may follow. Without
    // it, below, the form opens within 10 seconds.
    LeaveAndComeBack();
    Play(10);
    EXPECT_TRUE(IsOpen(""));

    mail.Write(); // and nothing opens
    Play(10);
    EXPECT_TRUE(IsOpen("feedback"));
}

} // namespace
