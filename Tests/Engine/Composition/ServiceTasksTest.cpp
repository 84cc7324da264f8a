#include "Engine/Composition/ServiceTasks.h"

#include <gtest/gtest.h>

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/DisposableAction.h"

namespace Engine {
namespace {

std::string happened;

// Created when Guest first uses it, and therefore destroyed before Guest.
struct Shop {
    ~Shop() { happened += "closed "; }
    Task<> Serve() {
        const DisposableAction left([this] { happened += guests > 0 ? "left " : "lost "; });
        co_await tea.Wait();
    }
    int guests = 1;
    TaskSource<> tea;
};

struct Guest : ServiceUser {
    using ServiceUser::ServiceUser;
    void Drink() { m_work.Run(Get<Shop>().Serve()); }
    ServiceTasks m_work{Services()};
};

TEST(ServiceTasksTest, ATaskEndsBeforeTheServicesThatItUsesAreDestroyed) {
    happened.clear();
    ManualClock clock;
    ErrorReporter errors{[](const std::exception_ptr& error) { happened += MessageOf(error); }};
    Frame frame{clock, errors};
    {
        Container services;
        services.Instance(frame);
        Register<ServiceShutdown, Activity>(services);
        Register<Guest>(services);
        Register<Shop>(services);
        services.Get<Guest>().Drink();
    }
    EXPECT_EQ(happened, "left closed ");
}

}
}
