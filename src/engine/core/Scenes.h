#pragma once
#include "engine/core/Object.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class PictureLoad;

// The scene on screen and the way to the next. A scene is the template "Scenes/NAME.json". Between input
// and the first starts of one frame the old scene ends, except for the roots that survive a change, and
// the new one takes its place. Files that only the old one used are dropped. A scene that cannot be read
// leaves the old one where it is.
//
// A request takes the place of one that is still under way.
class Scenes : public Object {
public:
    Scenes();
    ~Scenes() override;
    void Open(const std::string& name); // in the next frame, however long that frame takes
    void Load(const std::string& name); // once all is read, over as many frames as it takes

    const std::string& Name() const { return _name; } // empty before the first scene
    bool IsLoading() const { return !_next.empty(); }
    float Progress() const { return _progress; } // of the load under way, 0 to 1

    void Update(); // called by the world

private:
    struct File {
        std::string path;
        std::size_t size = 0; // in bytes, known once it has been searched
    };
    void ReadFiles();
    void Search(std::size_t file);
    void Replace();

    std::string _name;
    std::unique_ptr<PictureLoad> _pictures; // hidden parts of the scene find theirs ready too

    std::string _next;
    std::vector<File> _files;  // of the next scene; the last are parsed first, since others include them
    std::size_t _searched = 0; // how many were searched for the files that they include
    std::size_t _parsed = 0;
    std::unique_ptr<PictureLoad> _nextPictures;
    std::uint64_t _usesBefore = 0; // of content
    float _progress = 0;
};

} // namespace engine
