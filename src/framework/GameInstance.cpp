#include "framework/Singleton.h"

using namespace engine;

Node& GameInstance::Holder() {
    static Ref<Node> holder;
    if (!holder) {
        holder = Node::Create("GameInstance");
        holder->SetSurvivesSceneChange(true);
    }
    return *holder;
}
