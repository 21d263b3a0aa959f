namespace Tamberlyn.Game;

/// <summary>Hands out the movers, one of each kind for all bodies.</summary>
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
