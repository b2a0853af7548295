#include "engine/content/Template.h"

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/fields/BoundMethod.h"
#include "engine/fields/ComponentTypes.h"
#include "engine/scene/Layers.h"

#include <boost/json.hpp>

#include <charconv>
#include <map>
#include <optional>

namespace json = boost::json;

namespace {

std::map<std::string, Keep<const Template>, std::less<>> s_loaded;

std::string_view TextOf(const json::object& node, std::string_view member)
{
    const json::value* const value = node.if_contains(member);
    return value && value->is_string() ? std::string_view(value->get_string()) : std::string_view();
}

json::object Parse(std::string_view text)
{
    json::error_code error;
    json::value parsed = json::parse(text, error, {}, {.allow_comments = true});
    if (error)
        throw ReadError("this is no JSON: " + error.message());
    if (!parsed.is_object())
        throw ReadError("a template is an object with a name");
    return std::move(parsed.get_object());
}

json::object Expand(json::object node, int depth = 0);

json::array& ListIn(json::object& node, std::string_view member)
{
    json::value& list = node[member];
    return list.is_array() ? list.get_array() : list.emplace_array();
}

// The child that a name or path means; what is missing on the way is added.
json::object& ChildOf(json::object& node, std::string_view path)
{
    const auto slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    json::array& children = ListIn(node, "children");
    json::object* child = nullptr;
    for (json::value& each : children)
        if (each.is_object() && TextOf(each.get_object(), "name") == name)
            child = &each.get_object();
    if (!child) {
        child = &children.emplace_back(json::object()).get_object();
        (*child)["name"] = name;
    }
    return slash == path.npos ? *child : ChildOf(*child, path.substr(slash + 1));
}

// A record keeps what the change doesn't name, at every depth; all else is replaced whole.
void Replace(json::value& old, const json::value& changed)
{
    if (!old.is_object() || !changed.is_object()) {
        old = changed;
        return;
    }
    for (const auto& [name, value] : changed.get_object())
        Replace(old.get_object()[name], value);
}

// A record in a field keeps what the changes don't name, like every record that is read.
void ChangeRecord(json::object& record, const json::object& changes)
{
    for (const auto& [field, value] : changes) {
        json::value& now = record[field];
        if (now.is_object() && value.is_object())
            ChangeRecord(now.get_object(), value.get_object());
        else
            now = value;
    }
}

void Change(json::object& node, const json::object& changes)
{
    for (const auto& [key, value] : changes) {
        if (key == "components" && value.is_array()) {
            json::array& components = ListIn(node, key);
            std::map<std::string_view, int> seen; // the second Label here changes the second one there
            for (const json::value& component : value.get_array()) {
                const std::string_view type = component.is_object() ? TextOf(component.get_object(), "type") : "";
                int skip = seen[type]++;
                json::object* match = nullptr;
                for (json::value& each : components)
                    if (!match && TextOf(each.get_object(), "type") == type && skip-- == 0)
                        match = &each.get_object();
                if (!match)
                    match = &components.emplace_back(json::object()).get_object();
                for (const auto& [field, set] : component.get_object())
                    Replace((*match)[field], set);
            }
        } else if (key == "children" && value.is_array()) {
            for (const json::value& child : value.get_array()) {
                json::object expanded = Expand(child.get_object(), 1);
                json::object& match = ChildOf(node, TextOf(expanded, "name"));
                expanded.erase("name");
                Change(match, expanded);
            }
        } else {
            node[key] = value;
        }
    }
}

// Puts the trees of other files in where a node names them.
json::object Expand(json::object node, int depth)
{
    if (depth > 32)
        throw ReadError("templates contain each other");
    if (const json::value* const path = node.if_contains("template")) {
        const auto text = path->is_string() ? Resources::Read(path->get_string()) : std::nullopt;
        if (!text)
            throw ReadError("there is no template " + json::serialize(*path));
        json::object base = Expand(Parse(*text), depth + 1);
        node.erase("template");
        Change(base, node);
        return base;
    }
    if (json::value* const children = node.if_contains("children"))
        for (json::value& child : children->as_array())
            child = Expand(std::move(child.as_object()), depth + 1);
    return node;
}

} // namespace

// Turns the tree into lists that an instance can be made of without another look at names or text.
class Template::Reader final : PathFinder {
public:
    Reader(Template& into, const json::object& top)
        : m_template(into)
    {
        AddObject(top, -1);
        for (std::size_t i = 0; i < m_sources.size(); ++i) {
            m_here = m_template.m_components[i].object;
            ReadFields(m_template.m_components[i], *m_sources[i]);
        }
    }

private:
    void Complain(int object, const std::string& what)
    {
        std::string path = m_template.m_objects[static_cast<std::size_t>(object)].name;
        for (int above = ParentOf(object); above >= 0; above = ParentOf(above))
            path = m_template.m_objects[static_cast<std::size_t>(above)].name + "/" + path;
        m_template.m_mistakes.push_back(path + ": " + what);
    }

    int ParentOf(int object) const { return m_template.m_objects[static_cast<std::size_t>(object)].parent; }

    void AddObject(const json::object& node, int parent)
    {
        const int index = static_cast<int>(m_template.m_objects.size());
        ObjectPlan& plan = m_template.m_objects.emplace_back();
        plan.parent = parent;
        plan.name = TextOf(node, "name");
        plan.tag = TextOf(node, "tag");
        for (const auto& [key, value] : node) {
            try {
                if (key == "active")
                    fields::ReadValue(value, plan.active);
                else if (key == "position")
                    fields::ReadFloats(value, &plan.position.x, 3);
                else if (key == "rotation")
                    fields::ReadValue(value, plan.rotation);
                else if (key == "scale" && value.is_number())
                    plan.scale = glm::vec3(value.to_number<float>());
                else if (key == "scale")
                    fields::ReadFloats(value, &plan.scale.x, 3);
                else if (key == "layer")
                    plan.layer = Layers::Number(value.as_string());
                else if (key != "name" && key != "tag" && key != "components" && key != "children")
                    Complain(index, "an object has no \"" + std::string(key) + "\"");
            } catch (const std::exception& error) {
                Complain(index, std::string(key) + ": " + error.what());
            }
        }
        if (const json::value* const components = node.if_contains("components"))
            for (const json::value& component : components->as_array())
                AddComponent(component.as_object(), index);
        if (const json::value* const children = node.if_contains("children"))
            for (const json::value& child : children->as_array())
                AddObject(child.as_object(), index);
    }

    void AddComponent(const json::object& node, int object)
    {
        const ComponentType* const type = FindComponentType(TextOf(node, "type"));
        if (!type || !type->create) {
            Complain(object, "there is no component type \"" + std::string(TextOf(node, "type")) + "\"");
            return;
        }
        m_template.m_components.push_back({object, type, type->create(), {}, {}});
        m_sources.push_back(&node);
    }

    void ReadFields(ComponentPlan& plan, const json::object& node)
    {
        Reading reading{this};
        for (const auto& [key, value] : node) {
            if (key == "type")
                continue;
            const Field* const field = plan.type->record().FindField(key);
            if (!field) {
                Complain(plan.object, std::string(plan.type->name) + " has no field \"" + std::string(key) + "\"");
                continue;
            }
            try {
                field->type->read(value, field->of(plan.model.get()), reading);
                plan.fields.push_back(field);
                if (field->type->link)
                    plan.links.push_back(field);
            } catch (const ReadError& error) {
                Complain(plan.object, std::string(plan.type->name) + "." + std::string(key) + ": " + error.text);
            }
        }
    }

    std::uint32_t FindObject(std::string_view path) override
    {
        int object = m_here;
        for (std::string_view rest = path; !rest.empty();) {
            const auto slash = rest.find('/');
            const std::string_view name = rest.substr(0, slash);
            rest = slash == rest.npos ? std::string_view() : rest.substr(slash + 1);
            if (name == ".")
                continue;
            if (name == "..") {
                object = ParentOf(object);
            } else {
                int child = -1;
                for (int i = static_cast<int>(m_template.m_objects.size()) - 1; i > object; --i)
                    if (ParentOf(i) == object && m_template.m_objects[static_cast<std::size_t>(i)].name == name)
                        child = i;
                object = child;
            }
            if (object < 0)
                throw ReadError("there is no object \"" + std::string(path) + "\"");
        }
        return static_cast<std::uint32_t>(object);
    }

    template <class IsRight> std::optional<std::uint32_t> FindOn(std::uint32_t object, IsRight&& isRight) const
    {
        for (std::uint32_t i = 0; i < m_template.m_components.size(); ++i)
            if (m_template.m_components[i].object == static_cast<int>(object) && isRight(m_template.m_components[i]))
                return i;
        return std::nullopt;
    }

    std::uint32_t FindComponent(std::string_view path, Test isRight) override
    {
        const auto found = FindOn(FindObject(path), [&](const ComponentPlan& plan) { return isRight(*plan.model); });
        if (!found)
            throw ReadError("\"" + std::string(path) + "\" has no component of the right type");
        return *found;
    }

    std::uint32_t FindMethod(std::string_view text) override
    {
        const auto colon = text.find(':');
        const std::string_view path = colon == text.npos ? std::string_view() : text.substr(0, colon);
        std::string_view name = colon == text.npos ? text : text.substr(colon + 1);
        MethodPlan plan{};
        if (const auto bracket = name.find('('); bracket != name.npos && name.ends_with(')')) {
            plan.argument = {Argument::Kind::Text, 0, std::string(name.substr(bracket + 1, name.size() - bracket - 2))};
            name = name.substr(0, bracket);
        }
        const auto found = FindOn(FindObject(path), [&](const ComponentPlan& component) {
            plan.method = component.type->record().FindMethod(name);
            return plan.method != nullptr;
        });
        if (!found)
            throw ReadError("no component of \"" + std::string(path) + "\" has a method \"" + std::string(name) + "\"");
        plan.component = *found;
        if (plan.argument.kind != Argument::Kind::None && plan.method->takes == Argument::Kind::Number) {
            const std::string& given = plan.argument.text;
            plan.argument.kind = Argument::Kind::Number;
            if (std::from_chars(given.data(), given.data() + given.size(), plan.argument.number).ptr
                != given.data() + given.size())
                throw ReadError("\"" + std::string(name) + "\" takes a number, not \"" + given + "\"");
        }
        m_template.m_methods.push_back(std::move(plan));
        return static_cast<std::uint32_t>(m_template.m_methods.size() - 1);
    }

    Template& m_template;
    std::vector<const json::object*> m_sources; // of the components
    int m_here = 0; // the object from which paths begin
};

Keep<const Template> Template::FromText(std::string_view text, std::string name)
{
    const Keep<Template> made = new Template;
    made->m_name = std::move(name);
    try {
        const json::object top = Expand(Parse(text));
        Reader(*made, top);
    } catch (const std::exception& error) {
        made->m_mistakes.emplace_back(error.what());
    }
    if (made->m_objects.empty())
        made->m_objects.emplace_back().name = made->m_name;
    for (const std::string& mistake : made->m_mistakes)
        Log::Error("in the template " + made->m_name + ", " + mistake);
    return made;
}

const Template* Template::Load(std::string_view path)
{
    const auto found = s_loaded.find(path);
    if (found != s_loaded.end())
        return found->second.get();
    const auto text = Resources::Read(path);
    if (!text)
        return nullptr;
    return s_loaded.emplace(path, FromText(*text, std::string(path))).first->second.get();
}

void Template::ForgetUnused()
{
    std::erase_if(s_loaded, [](const auto& entry) { return !entry.second->IsShared(); });
}

SceneObject* Template::Instantiate(SceneObject* parent) const
{
    std::vector<SceneObject*> objects;
    objects.reserve(m_objects.size());
    for (const ObjectPlan& plan : m_objects) {
        SceneObject* const object = plan.parent < 0
            ? SceneObject::CreateAsleep(plan.name + "(Clone)", parent)
            : SceneObject::Create(plan.name, objects[static_cast<std::size_t>(plan.parent)]);
        object->SetTag(plan.tag);
        object->SetLayer(plan.layer);
        object->SetPosition(plan.position);
        object->SetRotation(plan.rotation);
        object->SetScale(plan.scale);
        if (!plan.active)
            object->SetActive(false);
        objects.push_back(object);
    }

    std::vector<Component*> components;
    components.reserve(m_components.size());
    for (const ComponentPlan& plan : m_components) {
        Component* const component = objects[static_cast<std::size_t>(plan.object)]->Add(*plan.type);
        for (const Field* field : plan.fields)
            field->type->copy(field->of(plan.model.get()), field->of(component));
        components.push_back(component);
    }

    std::vector<BoundMethod> methods;
    methods.reserve(m_methods.size());
    for (const MethodPlan& plan : m_methods)
        methods.push_back({components[plan.component], plan.method, plan.argument});

    const Links links{objects.data(), components.data(), methods.data()};
    for (std::size_t i = 0; i < components.size(); ++i) {
        for (const Field* field : m_components[i].links)
            field->type->link(field->of(components[i]), links);
        components[i]->OnFieldsChanged();
    }
    objects.front()->Wake();
    return objects.front();
}
