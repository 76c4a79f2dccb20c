#pragma once
#include "framework/SimpleSingleton.h"

#include <string>

// The link with which the player has opened the game, if it was one.
class AnalysisDeepLink : public SimpleSingleton<AnalysisDeepLink> {
public:
    void DeepLink(const std::string& url) { _url = url; }
    const std::string& Url() const { return _url; }

private:
    std::string _url;
};
