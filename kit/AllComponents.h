#pragma once

// Tells content about the component classes of all rooms. A program or test calls this before it loads templates.
void ListAllComponents();
