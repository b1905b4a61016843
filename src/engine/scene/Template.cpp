/*
 * Builds a template's object tree through ObjectFile, gives null when the file cannot be parsed,
 * and destroys the tree with the Template.
 */
#include "engine/scene/Template.h"

#include "engine/scene/ObjectFile.h"

Asset<Template> Template::Load(AssetFile file) {
    ObjectFile objects(file.source);
    const auto json = objects.Parse(file.bytes);
    return json ? std::make_shared<Template>(objects.ReadTemplate(*json, file.Name())) : nullptr;
}

Template::~Template() {
    if (_root) _root->Destroy();
}
