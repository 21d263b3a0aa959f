/*
 * Sorts components into four call lists, for start, frame, late frame and physics, and calls them
 * in the order they were added. Add decides by type which lists a component joins, using a cached
 * reflection lookup, and Remove undoes this for all lists. The Run methods hand over to
 * CallList.Run, which logs a component's exception and continues with the next one. Starting is a
 * one-time call, so Start also removes the component from its list.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tamberlyn.Engine;

/// <summary>Calls the start, frame, late and physics callbacks of enabled components. Per-frame callbacks are only called on types that override them.</summary>
static class ComponentCalls
{
    [Flags]
    enum Kinds { None = 0, Frame = 1, Late = 2, Physics = 4 }

    /// <summary>
    /// Clear leaves this alone, since what a type overrides does not depend on the components
    /// listed.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Kinds> kindsByType = new();
    static readonly CallList starts = new(Start);
    static readonly CallList frames = new(static c => c.CallFrame());
    static readonly CallList lates = new(static c => c.CallLateFrame());
    static readonly CallList physics = new(static c => c.CallPhysicsStep());

    public static void Add(Component component)
    {
        var kinds = kindsByType.GetOrAdd(component.GetType(), Read);
        // Once started, a component that is removed and added again rejoins its per-frame lists
        // but does not get OnStart again.
        if (!component.Started)
            starts.Add(component);
        if (kinds.HasFlag(Kinds.Frame))
            frames.Add(component);
        if (kinds.HasFlag(Kinds.Late))
            lates.Add(component);
        if (kinds.HasFlag(Kinds.Physics))
            physics.Add(component);
    }

    public static void Remove(Component component)
    {
        starts.Remove(component);
        frames.Remove(component);
        lates.Remove(component);
        physics.Remove(component);
    }

    /// <summary>Calls OnStart on all components that have not started, including those created by these calls.</summary>
    public static void RunStarts()
    {
        while (starts.Count > 0)
            starts.Run();
    }

    public static void RunFrames() => frames.Run();
    public static void RunLates() => lates.Run();
    public static void RunPhysics() => physics.Run();

    public static void Clear()
    {
        starts.Clear();
        frames.Clear();
        lates.Clear();
        physics.Clear();
    }

    static void Start(Component component)
    {
        // Must come before the call: if OnStart threw with the component still listed, RunStarts
        // would keep finding it.
        starts.Remove(component);
        if (component.Started)
            return;
        component.Started = true;
        component.CallStart();
    }

    static Kinds Read(Type type)
    {
        var kinds = Kinds.None;
        if (Overrides(type, "OnFrame"))
            kinds |= Kinds.Frame;
        if (Overrides(type, "OnLateFrame"))
            kinds |= Kinds.Late;
        if (Overrides(type, "OnPhysicsStep"))
            kinds |= Kinds.Physics;
        return kinds;
    }

    /// <summary>
    /// DeclaringType is Component only if no subclass declares the method. The names are plain
    /// strings, so renaming a callback in Component means changing them in Read as well.
    /// </summary>
    static bool Overrides(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);

    /// <summary>A list that can be modified while it runs: removed entries leave a null slot, added entries wait for the next run.</summary>
    sealed class CallList(Action<Component> call)
    {
        readonly List<Component?> entries = [];
        /// <summary>
        /// Compares by reference, so two components are never taken for one through a custom
        /// Equals.
        /// </summary>
        readonly Dictionary<Component, int> places = new(ReferenceEqualityComparer.Instance);
        int holes;

        /// <summary>
        /// Counts listed components only, not the null slots still in entries.
        /// </summary>
        public int Count => places.Count;

        public void Add(Component component)
        {
            if (places.TryAdd(component, entries.Count))
                entries.Add(component);
        }

        public void Remove(Component component)
        {
            if (!places.Remove(component, out var place))
                return;
            // Taking the slot out instead would shift later entries during a run, so one would be
            // skipped and the stored places would be wrong.
            entries[place] = null;
            holes++;
        }

        public void Run()
        {
            // Done before the loop, as moving entries during it would upset the index.
            Close();
            var count = entries.Count;
            for (var i = 0; i < count && i < entries.Count; i++)
            {
                if (entries[i] is not { } component)
                    continue;
                try
                {
                    call(component);
                }
                catch (Exception error)
                {
                    Log.Exception(error);
                }
            }
        }

        public void Clear()
        {
            entries.Clear();
            places.Clear();
            holes = 0;
        }

        void Close()
        {
            if (holes == 0)
                return;
            var next = 0;
            for (var i = 0; i < entries.Count; i++)
            {
                if (entries[i] is not { } entry)
                    continue;
                entries[next] = entry;
                // The stored place must follow the move, or a later Remove would clear another
                // component's slot.
                places[entry] = next++;
            }
            entries.RemoveRange(next, entries.Count - next);
            holes = 0;
        }
    }
}
