#include "ui/audio/AudioManager.h"

#include "core/spin/BasicConfig.h"
#include "core/spin/CoreMachine.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Bundle.h"
#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "machine/MachineController.h"
#include "tests/PopViews.h"
#include "tests/TestContent.h"
#include "tests/TestGame.h"
#include "tests/config/TableGame.h"
#include "ui/widgets/ButtonClickSound.h"
#include "ui/widgets/SoundPlayItem.h"
#include "ui/windows/WindowManager.h"
#include "userdata/CreditsManager.h"

#include <gtest/gtest.h>

#include <set>

using namespace engine;

namespace {

struct GameAudio : testing::Test, TestGame {
    GameAudio() {
        world.content.SetReader(Content::From(Bundle::Open(BUILD_FOLDER "/content/resources.bundle")));
        BringPopViews(world);
        world.scenes.Open("MainMapNew"); // sounds must outlast the scene that brings them
        Play(2);                         // until the music of the lobby has faded in
        music = AudioManager::Instance()->GetNode().Get<AudioSource>();
    }

    AudioSource* music = nullptr;
};

TEST_F(GameAudio, PlaysEachSoundOnceAtATime) {
    EXPECT_TRUE(AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true));
    EXPECT_TRUE(AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true));
    EXPECT_TRUE(AudioManager::IsPlayingSound(AudioType::HypeSpin));
    AudioManager::StopSound(AudioType::HypeSpin);
    EXPECT_FALSE(AudioManager::IsPlayingSound(AudioType::HypeSpin));
    EXPECT_FALSE(AudioManager::PlaySound(AudioType::None));
    AudioManager::PlaySound(AudioType::WheelTick);
    const Node& player = *AudioManager::Instance()->GetNode().FindDeep("WheelTick");
    EXPECT_FLOAT_EQ(player.Get<AudioSource>()->volume, 0.35f) << "the table of special sounds";

    for (int i = 0; i < 7; ++i)
        EXPECT_TRUE(AudioManager::PlayEffectSound(AudioType::ParticleFly));
    EXPECT_FALSE(AudioManager::PlayEffectSound(AudioType::ParticleFly)) << "seven overlap at most";
}

TEST_F(GameAudio, FadesFromMusicToMusic) {
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM, 0);
    EXPECT_EQ(music->clip, "Audio/Music/LobbyBGM");
    EXPECT_EQ(music->volume, 1);

    AudioManager::PlaySoundBGM(AudioType::MachineBGM, 0.5f);
    Play(0.25);
    EXPECT_EQ(music->clip, "Audio/Music/LobbyBGM");
    EXPECT_NEAR(music->volume, 0.5f, 0.05f);
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM, 0); // in the middle of the fade
    EXPECT_EQ(music->volume, 1) << "no fade leaves the music soft";
    Play(2);
    EXPECT_EQ(music->clip, "Audio/Music/LobbyBGM");

    AudioManager::StopSoundBGM();
    EXPECT_FALSE(music->IsPlaying());
    EXPECT_EQ(AudioManager::GetCurrentBGM(), AudioType::None);
}

TEST_F(GameAudio, FadesTheMusicThatPlays) {
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM); // comes softly
    AudioManager::FadeBackGroundMusicVolumeToTarget(0.2f, 1);
    EXPECT_EQ(music->clip, "Audio/Music/LobbyBGM");
    Play(0.5);
    EXPECT_NEAR(music->volume, 0.6f, 0.05f);
    Play(1);
    EXPECT_EQ(music->volume, 0.2f);
}

TEST_F(GameAudio, BringsTheMusicOfAMachineBack) {
    AudioManager::PlaySoundBGM(AudioType::LobbyBGM, 0);
    AudioManager::StopMachineBGM();
    AudioManager::ResumeMachineBGM();
    EXPECT_EQ(AudioManager::GetCurrentBGM(), AudioType::LobbyBGM) << "there is no machine";

    MachineController& machine = MachineController::Instance();
    world.content.SetReader(ReadMachine("M17"));
    machine.SetMachineName("M17");
    world.scenes.Open("Game");
    Play(1);
    WindowManager::Instance().ClearAllWindows(); // the rules
    EXPECT_TRUE(AudioManager::MachineBGMIsPlaying());
    AudioManager::StopMachineBGM();
    EXPECT_FALSE(AudioManager::MachineBGMIsPlaying());
    AudioManager::ResumeMachineBGM();
    Play(1);
    EXPECT_EQ(music->clip, "Audio/Music/M17_BGM");

    while (machine.CoreMachine()->SmallGameState() != SmallGameState::FreeSpin) {
        CreditsManager::Instance().SetCredits(1'000'000);
        if (machine.State == MachineState::Idle)
            machine.SpinButtonDown();
        world.Frame(1 / 60.0);
    }
    AudioManager::StopMachineBGM();
    AudioManager::ResumeMachineBGM();
    EXPECT_EQ(AudioManager::GetCurrentBGM(), machine.BasicConfig().SpecialBGM) << "that of the free spins";
}

TEST_F(GameAudio, IsAsThePlayerWantsIt) {
    AudioManager::PlaySound(AudioType::HypeSpin, /*loop=*/true);
    AudioManager::SetSoundOn(false);
    EXPECT_FALSE(AudioManager::IsPlayingSound(AudioType::HypeSpin));
    EXPECT_FALSE(AudioManager::PlaySound(AudioType::Click));

    AudioManager::SetMusicOn(false);
    AudioManager::PlaySoundBGM(AudioType::MachineBGM);
    Play(2);
    EXPECT_FALSE(music->IsPlaying());
    AudioManager::SetMusicOn(true);
    EXPECT_TRUE(music->IsPlaying()) << "what was chosen meanwhile";
    EXPECT_EQ(music->clip, "Audio/Music/MachineBGM");
}

TEST_F(GameAudio, DrawsOneOfASoundsVariants) {
    std::set<AudioType> drawn;
    for (int i = 0; i < 200; ++i)
        drawn.insert(AudioManager::RollSound("SpinReel"));
    EXPECT_EQ(
        drawn,
        (std::set{AudioType::SpinReel1, AudioType::SpinReel2, AudioType::SpinReel3, AudioType::SpinReel4}));
    EXPECT_EQ(AudioManager::RollSound("M88", 3), AudioType::LobbyBGM) << "the machine has none";
}

using MachineSounds = TableGame;

TEST_F(MachineSounds, AreAsLoudAsTheMachineWants) {
    Write("Machine/M87_Audio", "Type\tAudioVolume\nM87_Ogre\t0.6\n");
    EXPECT_FLOAT_EQ(AudioManager::GetVolumByAudioType(AudioType::M87_Ogre), 0.6f);
    EXPECT_EQ(AudioManager::GetVolumByAudioType(AudioType::M87_Chains), 1) << "not listed";
    EXPECT_EQ(AudioManager::GetVolumByAudioType(AudioType::M92_FlyCoin), 1) << "a machine without the sheet";
}

TEST_F(GameAudio, SoundsAsButtonsAndAnimationsAsk) {
    Button* button = Node::Create("button")->Add<Button>();
    button->GetNode().Add<ButtonClickSound>();
    button->Click();
    EXPECT_TRUE(AudioManager::IsPlayingSound(AudioType::Click));

    SoundPlayItem* item = Node::Create("chest")->Add<SoundPlayItem>();
    const auto countPlaying = [] {
        std::vector<AudioSource*> players;
        AudioManager::Instance()->GetNode().GetAllBelow(players);
        return std::ranges::count_if(players, &AudioSource::IsPlaying);
    };
    const auto before = countPlaying();
    item->PlaySound("ChestOpen");
    EXPECT_EQ(countPlaying(), before + 1);
    item->PlaySound("ChestOpne");
    EXPECT_EQ(countPlaying(), before + 1) << "a misspelt name is silence";
}

} // namespace
