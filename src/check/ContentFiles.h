#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class Component;

// Between names and the files that hold them.
std::string SceneFile(std::string_view name);
std::string TemplateFile(std::string_view path);
std::vector<std::string> SceneNames();

// Loads every template and then every scene, and shows each of their components with the name of that file.
void ForEachComponent(const std::function<void(Component&, const std::string& file)>& visit);

// By the name that files use for the class; subclasses count.
bool IsOfClass(const Component& component, std::string_view className);
