#pragma once
#include "engine/core/Content.h"
#include "engine/view/Atlas.h"

#include <atomic>
#include <string>
#include <thread>
#include <vector>

namespace engine {

class Node;

// Names of the pictures that a node and all below it show, hidden ones too.
std::vector<std::string> FindPictures(const Node& root);

// Brings pictures into the atlas before they are needed. Files are read and decoded on other threads, and
// handed over bit by bit whenever the progress is asked for, best once a frame:
//
//   PictureLoad pictures(names);
//   while (!pictures.IsDone()) {
//       bar->fill = pictures.Progress();
//       co_await NextFrame();
//   }
//
// The pictures stay in the atlas at least for as long as the load lives.
class PictureLoad {
public:
    explicit PictureLoad(std::vector<std::string> names); // unknown and empty ones do no harm
    ~PictureLoad();
    PictureLoad(const PictureLoad&) = delete;
    PictureLoad& operator=(const PictureLoad&) = delete;

    float Progress(); // 0 to 1
    bool IsDone() { return Progress() == 1; }

private:
    struct File;
    void Work(const Content::Reader& read);

    std::vector<File> _files;
    std::size_t _taken = 0;             // the first so many are done with
    std::atomic<std::size_t> _next = 0; // for the threads
    std::vector<SpriteHandle> _kept;
    int _contentVersion;
    std::vector<std::jthread> _threads;
};

} // namespace engine
