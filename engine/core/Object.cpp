/*
 * Keeps the tree of objects and does what depends on it: showing and hiding, adding components,
 * sending messages and working out transforms. Showing or moving an object changes its own fields
 * first and then asks World to activate or deactivate it. Messages up or down the tree list their
 * receivers before calling the components of those that are active. World matrices are computed on
 * demand, and a change marks them stale from the changed object downwards.
 */
#include "engine/core/Object.h"

#include <algorithm>
#include <unordered_set>

#include "engine/base/Log.h"
#include "engine/core/World.h"

namespace engine {

void Object::setLayerBelow(int layer) {
    layer_ = layer;
    for (Object* child : children_) child->setLayerBelow(layer);
}

void Object::show(bool on) {
    if (shown_ == on) return;
    shown_ = on;
    // Below an inactive parent only the flag changes, since the object cannot become active before
    // its parent does.
    if (inert_ || dying_ || (parent_ && !parent_->active_)) return;
    if (on) World::activate({this});
    else World::deactivate(*this);
}

// ---- The tree ----

Object& Object::addChild(std::string name) { return World::make(std::move(name), this); }

void Object::setParent(Object* parent, Place keep) {
    if (parent == parent_ || dying_) return;
    // isBelow() also returns true for the object itself. A cycle would make loops up the tree,
    // such as root(), run forever.
    if (parent && parent->isBelow(*this)) throw ArgumentError("\"" + name_ + "\" cannot be moved below itself");
    if (parent && parent->inert_ != inert_)
        throw ArgumentError("\"" + name_ + "\": a template and a living object cannot be parent and child");
    // Read before the links change, because afterwards these values would be computed through the
    // new parent.
    Vector3 position = transform_.position(), scale = transform_.scale();
    Quaternion rotation = transform_.rotation();

    if (parent_) std::erase(parent_->children_, this);
    else World::removeRoot(*this);
    parent_ = parent;
    if (parent) {
        parent->children_.push_back(this);
        kept_ = false;
    } else if (!inert_) {
        World::addRoot(*this);
    }

    // The local values may stay equal, and then the setters return early. So the cached matrix
    // must be marked here.
    transform_.changed();
    if (keep == Place::Keep) {
        transform_.setPosition(position);
        transform_.setRotation(rotation);
        Vector3 above = parent ? parent->transform_.scale() : Vector3::one();
        // Divides out the parent's scale: a world scale of 6 below a parent with 2 becomes a local
        // 3. A parent scale of 0 cannot be divided out, so the value is kept.
        auto share = [](float own, float of) { return of != 0 ? own / of : own; };
        transform_.setLocalScale({share(scale.x, above.x), share(scale.y, above.y), share(scale.z, above.z)});
    }

    // Comes last, when the parent and position are final. For example, a shown object that moves
    // from a hidden parent to an active one becomes active here.
    bool active = shown_ && !inert_ && !dying_ && (!parent || parent->active_);
    if (active == active_) return;
    if (active) World::activate({this});
    else World::deactivate(*this);
}

Object* Object::child(int index) const {
    for (Object& child : children())
        if (index-- == 0) return &child;
    return nullptr;
}

int Object::siblingIndex() const {
    if (!parent_) return 0;
    int index = 0;
    for (Object& child : parent_->children()) {
        if (&child == this) return index;
        index++;
    }
    // Reached if children() does not include this object; the result is then the number of
    // children it does include.
    return index;
}

// Counts only siblings that the parent sees. With A, B, C, moving A to 1 first leaves B, C; B uses
// up the count, and A goes before C, giving B, A, C. An index past the end appends.
void Object::setSiblingIndex(int index) {
    if (!parent_) return;
    auto& list = parent_->children_;
    std::erase(list, this);
    auto at = list.begin();
    for (; at != list.end(); ++at) {
        if (!parent_->sees(**at)) continue;
        if (index-- <= 0) break;
    }
    list.insert(at, this);
}

Object& Object::root() {
    Object* top = this;
    while (top->parent_) top = top->parent_;
    return *top;
}

bool Object::isBelow(const Object& other) const {
    for (const Object* object = this; object; object = object->parent_)
        if (object == &other) return true;
    return false;
}

// Searches depth first, starting with this object. Hidden::Skip leaves out a hidden child with
// everything below it, but does not test whether this object itself is shown.
Object* Object::find(std::string_view name, Hidden hidden) {
    if (name_ == name) return this;
    for (Object& child : children()) {
        if (hidden == Hidden::Skip && !child.shown_) continue;
        if (Object* match = child.find(name, hidden)) return match;
    }
    return nullptr;
}

// An empty path gives this object, and empty parts are skipped, so "a//b" equals "a/b". Each step
// takes the first child of that name and does not go back to try another one.
Object* Object::findPath(std::string_view path) {
    Object* at = this;
    while (at && !path.empty()) {
        size_t end = path.find('/');
        std::string_view part = path.substr(0, end);
        path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
        if (part.empty()) continue;
        Object* next = nullptr;
        for (Object& child : at->children())
            if (child.name_ == part) {
                next = &child;
                break;
            }
        at = next;
    }
    return at;
}

std::string Object::path() const { return parent_ ? parent_->path() + "/" + name_ : name_; }

// ---- Components ----

void detail::Casts::learn(uint32_t index, bool fits) {
    // Grows with room to spare: index 100 gives 164 entries. The `()` clears the new ones before
    // the old answers are copied over.
    if (index >= size) {
        auto* more = new Answer[index + 64]();
        std::copy_n(answers, size, more);
        delete[] std::exchange(answers, more);
        size = index + 64;
    }
    answers[index] = fits ? Yes : No;
}

void Object::attach(Component& component, const ComponentKind& kind) {
    component.object_ = this;
    component.kind_ = &kind;
    components_.push_back(&component);
    // Components of a template are only stored: they are not enrolled in World, and no hook is
    // called.
    if (inert_) return;
    World::enroll(component);
    if (!active_) return;
    // Set before the call, so that the hook counts as called even if it throws. The component is
    // then still enabled by refresh().
    component.created_ = true;
    try {
        if (kind.has(Hook::Created)) component.onCreated();
    } catch (...) {
        log::exception(format("onCreated of {0} on \"{1}\"", component.className(), name_));
    }
    component.refresh();
}

Component& Object::add(const ClassInfo& info) {
    if (!info.create) throw ArgumentError(std::string(info.name()) + " has no registered constructor");
    Component* component = info.create();
    attach(*component, *info.kind());
    return *component;
}

// ---- Messages ----

int Object::deliverHere(Name message, const Argument& argument, bool& known) {
    int taken = 0;
    for (size_t i = 0, last = components_.size(); i < last; i++) { // components added by a receiver are not called
        Component& component = *components_[i];
        if (component.dying_) continue;
        try {
            taken += component.call(message, argument, known);
        } catch (...) {
            log::exception(format("\"{0}\" of {1} on \"{2}\"", message.text(), component.className(), name_));
            // A receiver that throws has still taken the message, so checkTaken() does not report
            // it as missing.
            taken++;
        }
    }
    return taken;
}

// The receivers of the messages that are being sent. All receivers of a message are listed before the first one is
// called, since it can change the tree. A message from a receiver adds its own receivers at the end.
static std::vector<Object*> receivers;

// Handles only the entries from `first` on, which makes nested messages possible. If an outer
// message has listed 3 receivers, an inner one starts at 3 and cuts the list back to 3 when done.
// Indices stay valid when the vector grows, unlike iterators.
int Object::deliverTo(size_t first, Name message, const Argument& argument, bool& known) {
    int taken = 0;
    for (size_t i = first, last = receivers.size(); i < last; i++)
        if (receivers[i]->active_) taken += receivers[i]->deliverHere(message, argument, known);
    receivers.resize(first);
    return taken;
}

namespace {

// Warns once about each message name that no class has as an operation, because it is misspelt or missing in
// OPERATIONS. Listing the operations of all classes takes as long as two frames. So the list is made over several
// frames, and the names wait until it is complete.
class NameCheck {
public:
    void add(Name message, const Object& receiver) {
        // Only the first receiver of each name is kept for the warning.
        if (asked.insert(message).second) waiting.emplace_back(message, receiver.name());
    }

    void goOn() {
        if (waiting.empty()) return;
        // Lists up to 32 classes per call: with 200 classes, the seventh call completes the list
        // and checks the waiting names.
        for (int part = 0; part < 32 && !unlisted.empty(); part++) {
            const ClassInfo* info = unlisted.back();
            unlisted.pop_back();
            for (const Operation& operation : info->operations()) operations.insert(operation.name);
        }
        if (!unlisted.empty()) return;
        for (const auto& [message, receiver] : std::exchange(waiting, {}))
            if (!operations.contains(message))
                log::warning("\"{0}\" was sent to \"{1}\", but no class has this operation", message.text(), receiver);
    }

private:
    std::vector<const ClassInfo*> unlisted = ClassInfo::all();
    std::unordered_set<Name> operations, asked;
    std::vector<std::pair<Name, std::string>> waiting; // the message's name and the receiver's name
};

std::unique_ptr<NameCheck> names;

// Exists for its initializer, which registers the two functions when the program starts.
[[maybe_unused]] const bool enlisted = [] {
    World::addTurn(World::Turn::Layout, [] {
        if (names) names->goOn();
    });
    World::addReset([] { names = nullptr; });
    return true;
}();

} // namespace

static void checkName(const Object& to, Name message) {
    if (!names) names = std::make_unique<NameCheck>();
    names->add(message, to);
}

// Only a name that is unknown to the receivers asked goes to the slower check against all classes.
// If it is known, the argument did not fit.
static int checkTaken(const Object& to, Name message, Receiver receiver, int taken, bool known) {
    if (taken == 0 && receiver == Receiver::Required)
        log::error("\"{0}\" has no receiver on \"{1}\"", message.text(), to.name());
    else if (taken == 0 && known)
        log::warning("\"{0}\": no operation of this name on \"{1}\" takes the argument", message.text(), to.name());
    else if (taken == 0) checkName(to, message);
    return taken;
}

int Object::deliver(Name message, const Argument& argument, Receiver receiver) {
    bool known = false;
    int taken = active_ ? deliverHere(message, argument, known) : 0;
    return checkTaken(*this, message, receiver, taken, known);
}

int Object::deliverBelow(Name message, const Argument& argument, Receiver receiver) {
    bool known = false;
    size_t first = receivers.size();
    auto add = [](auto& self, Object& object) -> void {
        // Leaves out the whole branch, since nothing below an inactive object is active.
        if (!object.active_) return;
        receivers.push_back(&object);
        for (Object* child : object.children_) self(self, *child);
    };
    add(add, *this);
    int taken = deliverTo(first, message, argument, known);
    return checkTaken(*this, message, receiver, taken, known);
}

int Object::deliverAbove(Name message, const Argument& argument, Receiver receiver) {
    bool known = false;
    size_t first = receivers.size();
    // Inactive ancestors are listed too; deliverTo() skips them.
    for (Object* object = this; object; object = object->parent_) receivers.push_back(object);
    int taken = deliverTo(first, message, argument, known);
    return checkTaken(*this, message, receiver, taken, known);
}

// ---- Transform ----

void Transform::changed() {
    if (stale) return; // all children are stale already, too
    stale = true;
    version_++;
    for (Object* child : object.children_) child->transform_.changed();
}

const Matrix& Transform::world() const {
    if (stale) {
        world_ = Matrix::placed(position_, rotation_, scale_);
        // Brings the parent up to date before clearing the own flag. changed() relies on this
        // order when it stops at a stale object.
        if (object.parent_) world_ = object.parent_->transform_.world() * world_;
        stale = false;
    }
    return world_;
}

uint32_t Transform::version() const {
    // Clears the stale flag, so that the next change is counted. Otherwise changed() would return
    // early and the version would stay the same.
    world();
    return version_;
}

void Transform::setLocalPosition(Vector3 v) {
    if (v == position_) return;
    position_ = v;
    changed();
}
void Transform::setLocalRotation(Quaternion q) {
    if (q == rotation_) return;
    rotation_ = q;
    changed();
}
void Transform::setLocalScale(Vector3 v) {
    if (v == scale_) return;
    scale_ = v;
    changed();
}

Quaternion Transform::rotation() const {
    return object.parent_ ? object.parent_->transform_.rotation() * rotation_ : rotation_;
}

// The length of a matrix column gives the size but loses the sign, which is taken from the local
// scale: a local -2 below a parent with 3 gives -6.
Vector3 Transform::scale() const {
    const Matrix& w = world();
    auto length = [&](int column) {
        return Vector3{w.m[column * 4], w.m[column * 4 + 1], w.m[column * 4 + 2]}.length();
    };
    auto signed_ = [](float length, float own) { return own < 0 ? -length : length; };
    return {signed_(length(0), scale_.x), signed_(length(1), scale_.y), signed_(length(2), scale_.z)};
}

void Transform::setPosition(Vector3 v) { setLocalPosition(object.parent_ ? object.parent_->transform_.toLocal(v) : v); }
void Transform::setRotation(Quaternion q) {
    // The world rotation is the parent's times the local one, so the parent's inverse goes on the
    // left.
    setLocalRotation(object.parent_ ? object.parent_->transform_.rotation().inverse() * q : q);
}

void Transform::turn(Vector3 axis, float degrees) {
    // Multiplying on the right turns around the object's own axis. Normalizing keeps rounding
    // errors from adding up over many turns.
    setLocalRotation((rotation_ * Quaternion::around(axis, degrees)).normalized());
}

void Transform::lookAt(Vector3 point) {
    Vector3 along = point - position();
    // A point at almost the same position gives no direction, so the rotation is kept.
    if (along.length() > 0.00001f) setRotation(Quaternion::looking(along));
}

} // namespace engine
