#include "Engine/Composition/Container.h"

#include <gtest/gtest.h>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"

namespace Engine {
namespace {

struct INamed {
    virtual ~INamed() = default;
    virtual std::string Name() const = 0;
};
struct IOther {
    virtual ~IOther() = default;
    int other = 3;
};

struct ContainerTest : testing::Test {
    std::string log;

    struct Thing : IOther, INamed {
        Thing(std::string& thingLog, std::string thingName) : log(thingLog), name(std::move(thingName)) {
            log += "+" + name;
        }
        ~Thing() override { log += "-" + name; }
        std::string Name() const override { return name; }
        std::string& log;
        std::string name;
    };

    auto Make(std::string name) {
        return [this, name](Container&) { return std::make_unique<Thing>(log, name); };
    }
    static std::string NamesIn(Container& container) {
        std::string names;
        for (const auto* named : container.All<INamed>()) names += named->Name();
        return names;
    }
};

TEST_F(ContainerTest, TheLastRegisteredServiceIsUsedAndListsKeepTheOrder) {
    Container container;
    container.Single<Thing>(Make("a")).As<INamed>();
    container.Single<Thing>(Make("b")).As<INamed, IOther>();
    EXPECT_EQ(container.Get<INamed>().Name(), "b");
    EXPECT_EQ(NamesIn(container), "ab");
    EXPECT_EQ(static_cast<IOther*>(&container.Get<Thing>()), &container.Get<IOther>());
    EXPECT_EQ(log, "+b+a");
}

TEST_F(ContainerTest, TheServicesOfAChildOverrideThoseOfItsParentAndComeLastInLists) {
    Container root;
    root.Single<Thing>(Make("a")).As<INamed>();
    Container child(&root);
    auto early = child.Single<Thing>(Make("b"));
    child.Single<Thing>(Make("c")).As<INamed, INamed>();
    early.As<INamed>();
    EXPECT_EQ(child.Get<INamed>().Name(), "c");
    EXPECT_EQ(root.Get<INamed>().Name(), "a");
    EXPECT_EQ(NamesIn(child), "abc");
    EXPECT_EQ(NamesIn(root), "a");
}

TEST_F(ContainerTest, ObjectsAreDestroyedInReverseOrderWithTheirContainer) {
    {
        Container root;
        root.Single<Thing>(Make("s")).As<INamed>();
        root.Scoped<IOther>([&](Container& c) -> std::unique_ptr<IOther> {
            return std::make_unique<Thing>(log, "o" + c.Get<INamed>().Name());
        });
        {
            Container child(&root);
            child.Single<Thing>(Make("c"));
            EXPECT_EQ(&child.Get<IOther>(), &child.Get<IOther>());
            EXPECT_NE(&child.Get<IOther>(), &root.Get<IOther>());
            child.Get<Thing>();
        }
        EXPECT_EQ(log, "+s+os+os+c-c-os");
        log.clear();
    }
    EXPECT_EQ(log, "-os-s");
}

TEST_F(ContainerTest, ATransientObjectBelongsToTheCaller) {
    Container container;
    container.Transient<Thing>(Make("t")).As<INamed>();
    auto thing = container.Make<INamed>();
    EXPECT_EQ(thing->Name(), "t");
    thing.reset();
    EXPECT_EQ(log, "+t-t");
}

TEST_F(ContainerTest, MissingServicesAndCircularDependenciesThrow) {
    Container container;
    EXPECT_EQ(container.Try<INamed>(), nullptr);
    try {
        container.Get<INamed>();
        FAIL();
    } catch (const std::logic_error& error) {
        EXPECT_NE(std::string(error.what()).find("INamed"), std::string::npos) << error.what();
    }
    container.Single<Thing>([&](Container& c) { return std::make_unique<Thing>(log, c.Get<Thing>().name); });
    EXPECT_THROW(container.Get<Thing>(), std::logic_error);
}

struct Kettle : INamed {
    std::string Name() const override { return "kettle"; }
};
// The constructor has a parameter of every supported kind.
struct Kitchen {
    Kitchen(Container& home, const Kettle& water, const std::vector<INamed*>& things, std::vector<IOther*> others,
            IOther* other, const Clock& time, const ErrorReporter& reports, int seats = 4)
        : container(home), kettle(water), named(things), guests(std::move(others)), guest(other), clock(time),
          errors(reports), chairs(seats) {}
    Container& container;
    const Kettle& kettle;
    std::vector<INamed*> named;
    std::vector<IOther*> guests;
    IOther* guest;
    const Clock& clock;
    const ErrorReporter& errors;
    int chairs;
};

TEST_F(ContainerTest, AConstructorGetsTheServicesForWhichItAsks) {
    ManualClock clock;
    const ErrorReporter errors([](const std::exception_ptr&) {});
    Frame frame(clock, errors);
    Container container;
    container.Instance(frame);
    Register<Kettle, INamed>(container);
    Register<Kitchen>(container);
    const Kitchen& kitchen = container.Get<Kitchen>();
    EXPECT_EQ(&kitchen.container, &container);
    EXPECT_EQ(&kitchen.kettle, &container.Get<Kettle>());
    EXPECT_EQ(kitchen.named, std::vector<INamed*>{&container.Get<INamed>()});
    EXPECT_TRUE(kitchen.guests.empty());
    EXPECT_EQ(kitchen.guest, nullptr);
    EXPECT_EQ(&kitchen.clock, &clock);
    EXPECT_EQ(&kitchen.errors, &errors);
    EXPECT_EQ(kitchen.chairs, 4);
}

}
}
