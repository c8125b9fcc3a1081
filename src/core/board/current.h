// What the process has one of: the board, the controller. A sandbox has its own beside them.
#pragma once

// A variable with a second value for the thread that works in a sandbox. All other threads, such as that of a
// running search, go on seeing the first.
class CurrentBase {
protected:
    friend class Sandbox;
    static inline constinit thread_local bool t_inSandbox = false;
};

template<class T>
class Current : CurrentBase {
public:
    constexpr Current(T value)
        : m_values{value, value} {}
    Current(Current const&) = delete;

    void operator=(T value) { m_values[t_inSandbox] = value; }
    operator T() const { return m_values[t_inSandbox]; }
    T operator->() const { return m_values[t_inSandbox]; }

private:
    T m_values[2];
};
