#pragma once
#include <map>
#include <string>

class MachineConfig;

// The blurred pictures of a machine's symbols, made when it opens: a normal one for running reels and a
// stronger one for those that keep the player in suspense. They are half as large as they are shown: nobody
// sees more of a running reel. Machines with UserBlurImage bring pictures of their own.
class PuzzleResourceManager {
public:
    explicit PuzzleResourceManager(const MachineConfig& config);
    ~PuzzleResourceManager();
    PuzzleResourceManager(const PuzzleResourceManager&) = delete;
    PuzzleResourceManager& operator=(const PuzzleResourceManager&) = delete;

    // Sprites by the names of symbols.
    const std::map<std::string, std::string>& SymbolBlurSpriteDict() const { return _symbolBlurSpriteDict; }
    const std::map<std::string, std::string>& SymbolHypeBlurSpriteDict() const {
        return _symbolHypeBlurSpriteDict;
    }

private:
    std::map<std::string, std::string> _symbolBlurSpriteDict, _symbolHypeBlurSpriteDict;
};
