#include "engine/bodies/Bodies.h"

#include <box2d/box2d.h>

#include "engine/bodies/Body.h"
#include "engine/bodies/Collider.h"
#include "engine/core/World.h"

namespace engine {
namespace {

b2Vec2 ToBox2D(Vec2 v) { return {v.x, v.y}; }

Collider* ColliderOf(const b2Fixture* fixture) {
    return reinterpret_cast<Collider*>(const_cast<b2Fixture*>(fixture)->GetUserData().pointer);
}

void Tell(Object& object, Collider& own, Collider& other, bool begins) {
    for (const auto& component : object.Components()) {
        auto* handler = dynamic_cast<ContactHandler*>(component.get());
        if (!handler || !component->ActiveAndEnabled()) continue;
        if (begins)
            handler->OnContactBegin(own, other);
        else
            handler->OnContactEnd(own, other);
    }
}

void TellBoth(const Ref<Collider>& own, const Ref<Collider>& other, bool begins) {
    if (!own || !other) return;
    Object& object = own->GetObject();
    const Ref<Body> body = own->GetBody();
    Tell(object, *own, *other, begins);
    if (own && other && body && &body->GetObject() != &object) Tell(body->GetObject(), *own, *other, begins);
}

}  // namespace

class Bodies::Listener final : public b2ContactListener {
public:
    explicit Listener(std::vector<Contact>& contacts) : contacts_(contacts) {}
    void BeginContact(b2Contact* contact) override { Note(*contact, true); }
    void EndContact(b2Contact* contact) override { Note(*contact, false); }

private:
    void Note(b2Contact& contact, bool begins) {
        contacts_.push_back({ColliderOf(contact.GetFixtureA()), ColliderOf(contact.GetFixtureB()), begins});
    }
    std::vector<Contact>& contacts_;
};

Bodies::Bodies(World& world)
    : world_(std::make_unique<b2World>(b2Vec2(0, -9.81f))), listener_(std::make_unique<Listener>(contacts_)) {
    world_->SetContactListener(listener_.get());
    world.afterFixedStep.Add([this](double seconds) { Step(seconds); });
}

Bodies::~Bodies() = default;

void Bodies::SetGravity(Vec2 gravity) { world_->SetGravity(ToBox2D(gravity)); }

void Bodies::Step(double seconds) {
    if (bodies_.empty()) return;
    for (Body* body : bodies_) body->FollowObject();
    world_->Step(float(seconds), 8, 3);
    for (Body* body : bodies_) body->LeadObject();
    TellContacts();
}

void Bodies::TellContacts() {
    const std::vector<Contact> contacts = std::exchange(contacts_, {});
    for (const Contact& contact : contacts) {
        TellBoth(contact.a, contact.b, contact.begins);
        TellBoth(contact.b, contact.a, contact.begins);
    }
}

Collider* Bodies::At(Vec2 point) const {
    struct Finder final : b2QueryCallback {
        b2Vec2 point;
        Collider* found = nullptr;
        bool ReportFixture(b2Fixture* fixture) override {
            if (fixture->TestPoint(point)) found = ColliderOf(fixture);
            return !found;
        }
    } finder;
    finder.point = ToBox2D(point);
    const b2Vec2 hair{0.001f, 0.001f};
    world_->QueryAABB(&finder, {finder.point - hair, finder.point + hair});
    return finder.found;
}

void Body::OnEnable() {
    Bodies& bodies = GetWorld().System<Bodies>();
    b2BodyDef definition;
    definition.type = kind == Kind::Still ? b2_staticBody : kind == Kind::Driven ? b2_kinematicBody : b2_dynamicBody;
    definition.gravityScale = gravity;
    definition.linearDamping = drag;
    definition.fixedRotation = !turns;
    definition.allowSleep = false;  // a sleeping body would not notice what code moves onto it
    body_ = bodies.world_->CreateBody(&definition);
    bodies.bodies_.push_back(this);
    position_ = {NAN, NAN};
    FollowObject();
    for (Collider* collider : GetObject().GetAllInChildren<Collider>()) collider->Attach();
}

void Body::OnDisable() {
    Bodies& bodies = GetWorld().System<Bodies>();
    std::erase(bodies.bodies_, this);
    for (Collider* collider : GetObject().GetAllInChildren<Collider>(true))
        if (collider->GetBody() == this) collider->fixture_ = nullptr;  // goes with the body
    bodies.world_->DestroyBody(body_);
    body_ = nullptr;
}

void Body::FollowObject() {
    const Affine& place = GetTransform().ToWorld();
    const Vec2 position{place.tx, place.ty};
    const float degrees = AngleOf({place.a, place.b});
    if (position == position_ && std::abs(degrees - degrees_) < 0.001f) return;
    position_ = position;
    degrees_ = degrees;
    body_->SetTransform(ToBox2D(position), ToRadians(degrees));
}

void Body::LeadObject() {
    if (kind == Kind::Still) return;
    const b2Vec2 now = body_->GetPosition();
    const float degrees = ToDegrees(body_->GetAngle());
    if (Vec2{now.x, now.y} == position_ && std::abs(degrees - degrees_) < 0.001f) return;
    Transform& transform = GetTransform();
    transform.SetRotation(transform.Rotation() + degrees - degrees_);
    transform.SetWorldPosition({now.x, now.y});
    position_ = transform.WorldPosition();  // as it reads back, rounding included
    degrees_ = AngleOf({transform.ToWorld().a, transform.ToWorld().b});
}

void Body::SetVelocity(Vec2 velocity) { body_->SetLinearVelocity(ToBox2D(velocity)); }

Vec2 Body::Velocity() const {
    const b2Vec2 velocity = body_->GetLinearVelocity();
    return {velocity.x, velocity.y};
}

void Body::Push(Vec2 force) { body_->ApplyForceToCenter(ToBox2D(force), true); }

void Collider::Attach() {
    Body* body = GetObject().GetInParents<Body>();
    if (fixture_ || !Enabled() || !body || !body->body_) return;
    body_ = body;
    const Affine frame = Affine::Placed(body->position_, body->degrees_, {1, 1});
    const Affine place = frame.Inverse() * GetTransform().ToWorld();
    const Vec2 half = Vec2{Vec2{place.a, place.b}.Length(), Vec2{place.c, place.d}.Length()} * size / 2;
    const b2Vec2 center = ToBox2D(place * offset);

    b2CircleShape circle;
    b2PolygonShape box;
    circle.m_radius = half.x;
    circle.m_p = center;
    if (shape == Shape::Box) box.SetAsBox(half.x, half.y, center, std::atan2(place.b, place.a));
    b2FixtureDef definition;
    definition.shape = shape == Shape::Box ? static_cast<const b2Shape*>(&box) : &circle;
    definition.isSensor = trigger;
    definition.restitution = bounce;
    definition.friction = friction;
    definition.density = 1;
    definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
    fixture_ = body->body_->CreateFixture(&definition);
}

void Collider::OnDisable() {
    if (fixture_ && body_.Get()) body_->body_->DestroyFixture(fixture_);
    fixture_ = nullptr;
}

}  // namespace engine
