#include "ui/widgets/ButtonClickSound.h"

#include "engine/core/Node.h"
#include "engine/view/Button.h"
#include "ui/audio/AudioManager.h"

using namespace engine;

COMPONENT_TYPE(ButtonClickSound)

void ButtonClickSound::OnCreate() {
    if (Button* button = GetNode().Get<Button>())
        button->clicked.Add(this, [] { AudioManager::PlaySound(AudioType::Click); });
}

void ButtonClickSound::Check(std::vector<std::string>& problems) {
    if (!GetNode().Get<Button>())
        problems.emplace_back("needs a button beside it");
}
