namespace Tamberlyn.Common;

/// <summary>
/// A component with a single instance, found or created on first use. Worker threads may read <see cref="Instance"/>
/// once the main thread has created it.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    static readonly object _lock = new();
    static volatile T? _instance;

    public event Action? Awakened;
    public event Action? Started;
    /// <summary>Raised when the component is enabled.</summary>
    public event Action? Activated;
    public event Action? Disabled;
    public event Action? Destroyed;

    /// <summary>The instance. Created on a new scene object if no scene has one.</summary>
    public static T Instance
    {
        get
        {
            if (_instance is { IsDestroyed: false } known)
                return known;
            lock (_lock)
                return _instance.OrNull() ?? (_instance = FindExistingInstance() ?? CreateNewInstance());
        }
    }

    /// <summary>The instance, or null. Never creates one.</summary>
    public static T? Existing => _instance.OrNull() ?? FindExistingInstance();

    /// <summary>False on a duplicate, which is about to be destroyed and must skip its own initialization.</summary>
    protected bool IsInstance => ReferenceEquals(_instance, this);

    protected override void OnCreate()
    {
        lock (_lock)
        {
            if (!_instance.Exists())
                _instance = (T)this;
        }
        if (!IsInstance)
        {
            Destroy(SceneObject);
            return;
        }
        Enabled = true;
        Awakened?.Invoke();
    }

    protected override void OnStart() => Started?.Invoke();

    protected override void OnEnable() => Activated?.Invoke();

    protected override void OnDisable() => Disabled?.Invoke();

    protected override void OnDestroy() => Destroyed?.Invoke();

    static T? FindExistingInstance() => SceneObject.FindFirst<T>(includeInactive: true);

    static T CreateNewInstance() => new SceneObject($"New {typeof(T).Name} (Singleton)").Add<T>();
}
