#pragma once
#include "engine/core/Event.h"
#include "framework/SimpleSingleton.h"

#include <string>

// The link with which the player has opened the game, if it was one, and those that he opens later.
class AnalysisDeepLink : public SimpleSingleton<AnalysisDeepLink> {
public:
    void DeepLink(const std::string& url) {
        _url = url;
        onOpen.Raise(url);
    }
    const std::string& Url() const { return _url; }
    engine::Event<const std::string&> onOpen;

private:
    std::string _url;
};
