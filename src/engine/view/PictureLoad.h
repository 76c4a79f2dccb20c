#pragma once
#include "engine/core/Content.h"
#include "engine/view/Atlas.h"

#include <atomic>
#include <optional>
#include <string>
#include <thread>
#include <vector>

namespace engine {

class Graphic;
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

// Readies all that a node is about to show, so that the frame in which it appears is as short as any other:
//
//   ViewLoad view(GetNode());
//   while (!view.IsDone())
//       co_await NextFrame();
//
// First come the pictures, also of hidden parts, then bit by bit whatever else visible parts need in the
// atlas, above all the letters of their texts. Where nobody looks there is nothing to do.
class ViewLoad {
public:
    explicit ViewLoad(Node& view);
    bool IsDone(); // best asked once a frame

private:
    Ref<Node> _view;
    std::optional<PictureLoad> _pictures;               // none where nobody looks
    std::optional<std::vector<Ref<Graphic>>> _graphics; // those left, the next one last
};

} // namespace engine
