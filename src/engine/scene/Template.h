#pragma once

#include "engine/resources/Resources.h"
#include "engine/scene/Object.h"

// An object tree from a file. It belongs to no scene and gets no calls; copies of it do.
class Template {
public:
    static constexpr std::string_view ENDINGS[] = {".template.json"};
    static Asset<Template> Load(AssetFile file);

    explicit Template(Object* root) : _root(root) {}
    Template(const Template&) = delete;
    ~Template();

    Object* Root() const { return _root; }  // named after the file, unless the file names it

private:
    Ref<Object> _root;
};
