/*
 * Keeps one ordered list of components per callback and works through a list when its Run method
 * is called. Add enters a component in the lists for the per-frame callbacks its type overrides,
 * plus the start list if it has not started; Remove takes it out of all four. Callbacks may add or
 * remove components while a list runs, because CallbackList keeps slots in place until the next
 * run.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tamberlyn.Engine;

/// <summary>Calls the start, frame, late and physics callbacks of enabled components. Per-frame callbacks are only called on types that override them.</summary>
static class ComponentCallbacks
{
    /// <summary>
    /// The values are bits, so a type that overrides OnFrame and OnPhysicsStep gets 1 | 4 = 5.
    /// </summary>
    [Flags]
    enum Kinds { None = 0, Frame = 1, Late = 2, Physics = 4 }

    /// <summary>
    /// Caches the answer per type, so the reflection lookup is not repeated for each added
    /// component.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Kinds> kindsByType = new();
    static readonly CallbackList starts = new(Start);
    static readonly CallbackList frames = new(static c => c.CallFrame());
    static readonly CallbackList lateFrames = new(static c => c.CallLateFrame());
    static readonly CallbackList physics = new(static c => c.CallPhysicsStep());

    public static void Add(Component component)
    {
        var kinds = kindsByType.GetOrAdd(component.GetType(), FindOverriddenCallbacks);
        if (!component.Started)
            starts.Add(component);
        if (kinds.HasFlag(Kinds.Frame))
            frames.Add(component);
        if (kinds.HasFlag(Kinds.Late))
            lateFrames.Add(component);
        if (kinds.HasFlag(Kinds.Physics))
            physics.Add(component);
    }

    public static void Remove(Component component)
    {
        starts.Remove(component);
        frames.Remove(component);
        lateFrames.Remove(component);
        physics.Remove(component);
    }

    /// <summary>Calls OnStart on all components that have not started, including those created by these calls.</summary>
    public static void RunStart()
    {
        // Start takes each component off the list before calling it, so the loop moves on even
        // when OnStart throws. Components added meanwhile get another pass.
        while (starts.Count > 0)
            starts.Run();
    }

    public static void RunFrame() => frames.Run();
    public static void RunLateFrame() => lateFrames.Run();
    public static void RunPhysicsStep() => physics.Run();

    public static void Clear()
    {
        starts.Clear();
        frames.Clear();
        lateFrames.Clear();
        physics.Clear();
    }

    static void Start(Component component)
    {
        starts.Remove(component);
        if (component.Started)
            return;
        // Set before the call, so a component whose OnStart throws is not started again.
        component.Started = true;
        component.CallStart();
    }

    static Kinds FindOverriddenCallbacks(Type type)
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
    /// The lookup finds the most derived declaration, so an override in an intermediate base class
    /// counts for its subclasses too. Component itself must declare a parameterless method of each
    /// name, or the lookup gives null and this throws.
    /// </summary>
    static bool Overrides(Type type, string callback) =>
        type.GetMethod(callback, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, Type.EmptyTypes)!.DeclaringType != typeof(Component);

    /// <summary>A list that can be modified while it runs: removed entries leave a null slot, added entries wait for the next run.</summary>
    sealed class CallbackList(Action<Component> call)
    {
        readonly List<Component?> entries = [];
        /// <summary>
        /// Maps each component to its slot in entries; both must change together.
        /// </summary>
        readonly Dictionary<Component, int> indices = new(ReferenceEqualityComparer.Instance);
        int emptySlots;

        public int Count => indices.Count;

        public void Add(Component component)
        {
            // The current count is the index the appended entry will get. A component already
            // listed is left where it is.
            if (indices.TryAdd(component, entries.Count))
                entries.Add(component);
        }

        public void Remove(Component component)
        {
            if (!indices.Remove(component, out var index))
                return;
            entries[index] = null;
            emptySlots++;
        }

        public void Run()
        {
            Compact();
            var count = entries.Count;
            // The count taken beforehand keeps added entries out of this run; the second check
            // ends the loop if a callback calls Clear.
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
            indices.Clear();
            emptySlots = 0;
        }

        void Compact()
        {
            if (emptySlots == 0)
                return;
            // Moves entries forward in order: [A, null, C] becomes [A, C], C's index changes from
            // 2 to 1, and the last slot is cut off.
            var next = 0;
            for (var i = 0; i < entries.Count; i++)
            {
                if (entries[i] is not { } entry)
                    continue;
                entries[next] = entry;
                indices[entry] = next++;
            }
            entries.RemoveRange(next, entries.Count - next);
            emptySlots = 0;
        }
    }
}
