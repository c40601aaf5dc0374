// The components that the sign-in window and the timer's templates name.
#pragma once

namespace engine {
class Components;
}

namespace app {

void AddAccountsComponents(engine::Components& components);

}
