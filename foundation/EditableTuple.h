/*
 * Plain structs with public fields numbered from item1, one specialization for each count from two
 * to seven. The general template is only declared, so an object with any other count doesn't
 * compile. The aliases at the end name the same types, so a DoublePoint can be passed wherever an
 * EditableTuple of the same two types is expected.
 */
#pragma once

namespace quillow {

// Two to seven values whose places have names, to be changed one by one.
template <class... T>
struct EditableTuple;

template <class T1, class T2>
struct EditableTuple<T1, T2> {
    // Fields have no initial values: without braces, a local object's numbers are undefined; with
    // empty braces they are zero.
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
template <class T1, class T2, class T3, class T4, class T5>
struct EditableTuple<T1, T2, T3, T4, T5> {
    T1 item1;
    T2 item2;
    T3 item3;
    T4 item4;
    T5 item5;
};
template <class T1, class T2, class T3, class T4, class T5, class T6>
struct EditableTuple<T1, T2, T3, T4, T5, T6> {
    T1 item1;
    T2 item2;
    T3 item3;
    T4 item4;
    T5 item5;
    T6 item6;
};
template <class T1, class T2, class T3, class T4, class T5, class T6, class T7>
struct EditableTuple<T1, T2, T3, T4, T5, T6, T7> {
    T1 item1;
    T2 item2;
    T3 item3;
    T4 item4;
    T5 item5;
    T6 item6;
    T7 item7;
};

// The same for those who count their values.
template <class T1, class T2>
using DoublePoint = EditableTuple<T1, T2>;
template <class T1, class T2, class T3>
using TriplePoint = EditableTuple<T1, T2, T3>;
template <class T1, class T2, class T3, class T4>
using QuadruplePoint = EditableTuple<T1, T2, T3, T4>;
template <class... T>
using MultiplePoint = EditableTuple<T...>;

}  // namespace quillow
