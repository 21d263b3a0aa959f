/*
 * Looks movers up by their exact type, so a new mover class needs its own entry in the dictionary.
 * Any other type argument, IMover itself included, logs an error and yields null.
 */
namespace Tamberlyn.Game;

/// <summary>Provides the shared instance of each mover type.</summary>
public static class MoveSystemProvider
{
    static readonly Dictionary<Type, IMover> _movers = new()
    {
        [typeof(EmptyMover)] = new EmptyMover(),
        [typeof(FlyMover)] = new FlyMover(),
        [typeof(SwimMover)] = new SwimMover(),
        [typeof(WalkMover)] = new WalkMover(),
    };

    public static IMover? Get<T>() where T : IMover
    {
        if (_movers.TryGetValue(typeof(T), out var mover))
            return mover;
        Log.Error($"Cant get {typeof(T).Name} mover");
        return null;
    }
}
