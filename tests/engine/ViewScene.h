#pragma once
#include "engine/core/Files.h"
#include "engine/core/Node.h"
#include "engine/core/World.h"
#include "engine/view/Image.h"
#include "tests/TestContent.h"

#include <gtest/gtest.h>

#include <map>
#include <string>

// A world on a screen of half the reference size, whose content is what the test writes into "files".
struct ViewScene : testing::Test {
    ViewScene() {
        world.screen.SetSize({960, 540});
        LoadAnew();
    }

    void LoadAnew() {
        world.content.SetReader([this](const std::string& path) -> std::optional<std::string> {
            if (path == "Fonts/LilitaOne.woff2") {
                const std::string fonts = SOURCE_FOLDER "/node_modules/@fontsource/lilita-one/files";
                return engine::Content::Folder(fonts)("lilita-one-latin-400-normal.woff2");
            }
            return ReadFrom(files)(path);
        });
    }

    static std::string Png(const engine::Picture& picture) {
        const std::string file = testing::TempDir() + "view.png"; // of this process alone
        engine::SavePicture(file, picture);
        return engine::ReadFile(file).value();
    }

    static engine::Image*
    AddImage(engine::Node* parent, engine::Vec2 position, engine::Vec2 size, engine::Color color = {}) {
        engine::Node* node = engine::Node::Create("image", parent);
        node->SetPosition({position.x, position.y, 0});
        node->SetSize(size);
        engine::Image* image = node->Add<engine::Image>();
        image->color = color;
        return image;
    }

    // What is to be seen at a point of the reference screen.
    static engine::Color At(const engine::Picture& screen, float x, float y) {
        return screen.At(480 + static_cast<int>(x / 2), 270 - static_cast<int>(y / 2));
    }

    static constexpr engine::Color kRed{255, 0, 0, 255}, kGreen{0, 255, 0, 255}, kBlue{0, 0, 255, 255};
    static constexpr engine::Color kWhite{}, kBlack{0, 0, 0, 255}, kClear{0, 0, 0, 0};

    engine::World world;
    std::map<std::string, std::string> files;
};
