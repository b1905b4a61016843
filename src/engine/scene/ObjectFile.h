#pragma once

#include "engine/data/DataReader.h"
#include "engine/scene/Object.h"

// Builds the objects of a scene or template file: first all objects and components, then their fields, so that a
// reference may point ahead. The format is told in docs/engine.md.
class ObjectFile : public DataReader {
public:
    using DataReader::DataReader;

    void ReadScene(const Json& json, Scene& scene);
    Object* ReadTemplate(const Json& json, std::string name);

private:
    Object* Build(const Json& json, Object* parent, Scene* scene);
    Object* BaseOf(const Json& json);
    void Extend(Object& target, const Json& json);
    void AddComponents(Object& target, const Json::Member& member, size_t inherited);
    void FillAll();
    void Fill(const Json& json);
    void ReadAnchor(const Json& json);
    void ReadMargins(const Json& json);
    void ReadLayer(const Json& json);

    std::vector<std::pair<Object*, const Json*>> _objects;
    std::vector<std::pair<Component*, const Json*>> _components;
};
