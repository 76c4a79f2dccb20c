#pragma once
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "utility/NumberText.h"

#include <cassert>
#include <concepts>
#include <stdexcept>

class IArchive;

class ISerializable {
public:
    virtual ~ISerializable() = default;
    virtual void Serialize(IArchive& ar) = 0;
};

// Moves the fields of an object into JSON or out of it. One list serves both ways:
//
//   void ScoreMessage::Serialize(IArchive& ar) {
//       ProtocolMessage::Serialize(ar);
//       ar.DoSomething("points", _points); // a number, a text, another object, or a list of these
//   }
//
// Values may also be read from their texts. A missing name leaves its field as it is; a list grows by what is
// read, up to the first item that is none. Any other wrong value throws std::exception.
class IArchive {
public:
    bool IsSending() const { return _target != nullptr; }
    bool IsReceiving() const { return !IsSending(); }

    template <class T>
    void DoSomething(const char* name, T& value) {
        if (IsSending()) {
            assert(!_target->contains(name));
            (*_target)[name] = Write(value);
        } else if (const auto member = _source.find(name); member != _source.end()) {
            Read(*member, value);
        }
    }

protected:
    explicit IArchive(engine::Json& target) : _target(&target), _source(target) {}
    explicit IArchive(const engine::Json& source) : _source(source) {}

private:
    template <class T>
    static engine::Json Write(std::vector<T>& list) {
        engine::Json json = engine::Json::array();
        for (T& item : list)
            json.push_back(Write(item));
        return json;
    }
    template <class T>
    static engine::Json Write(T& value) {
        if constexpr (std::derived_from<T, ISerializable>) {
            engine::Json json = engine::Json::object();
            IArchive ar(json);
            value.Serialize(ar);
            return json;
        } else {
            return value;
        }
    }

    template <class T>
    static void Read(const engine::Json& json, std::vector<T>& list) {
        for (const engine::Json& item : json) {
            T value{};
            try {
                Read(item, value);
            } catch (const std::exception& error) {
                engine::LogWarning("the rest of a list is left out: ", error.what());
                return;
            }
            list.push_back(std::move(value));
        }
    }
    template <class T>
    static void Read(const engine::Json& json, T& value) {
        const std::string text = json.is_string() ? json.get<std::string>() : json.dump();
        if constexpr (std::derived_from<T, ISerializable>) {
            const engine::Json object = engine::Json::parse(text);
            IArchive ar(object);
            value.Serialize(ar);
        } else if constexpr (std::same_as<T, std::string>) {
            value = text;
        } else {
            const auto number = NumberText::Read<T>(text);
            value = number ? *number : throw std::runtime_error("no such number: " + text);
        }
    }

    engine::Json* const _target = nullptr;
    const engine::Json& _source;
};

class ArchiveO : public IArchive {
public:
    explicit ArchiveO(engine::Json& json) : IArchive(json) {}
};

class ArchiveI : public IArchive {
public:
    explicit ArchiveI(const engine::Json& json) : IArchive(json) {}
};
