#pragma once

namespace quillow {

// Up to four values whose places have names, to be changed one by one.
template <class... T>
struct EditableTuple;

template <class T1, class T2>
struct EditableTuple<T1, T2> {
    T1 item1;
    T2 item2;
};
template <class T1, class T2, class T3>
struct EditableTuple<T1, T2, T3> {
    T1 item1;
    T2 item2;
    T3 item3;
};
template <class T1, class T2, class T3, class T4>
struct EditableTuple<T1, T2, T3, T4> {
    T1 item1;
    T2 item2;
    T3 item3;
    T4 item4;
};

}  // namespace quillow
