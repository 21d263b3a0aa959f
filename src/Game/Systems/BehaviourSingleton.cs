namespace Tamberlyn.Game;

/// <summary>The lighter singleton for the main thread alone, with a hook that runs once the copy has been accepted.</summary>
public abstract class BehaviourSingleton<T> : Component where T : BehaviourSingleton<T>, new()
{
    static T? _instance;

    /// <summary>The live instance; made as a bare scene object when no scene holds one.</summary>
    public static T Instance => _instance.OrNull() ?? (_instance = FindExistingInstance() ?? CreateNewInstance());

    /// <summary>The live instance without making one.</summary>
    public static T? Existing => _instance.OrNull() ?? FindExistingInstance();

    /// <summary>Switches the instance on, if there is one.</summary>
    public static void Enable()
    {
        if (_instance.Exists())
            _instance.Enabled = true;
    }

    /// <summary>False on a second copy, which is about to be destroyed.</summary>
    protected bool IsInstance => ReferenceEquals(_instance, this);

    protected override void OnCreate()
    {
        if (!_instance.Exists())
            _instance = (T)this;
        else if (!IsInstance)
        {
            Destroy(SceneObject);
            return;
        }
        Enable();
        Initialize();
    }

    /// <summary>Runs once, when this copy has become the instance.</summary>
    protected virtual void Initialize() { }

    static T? FindExistingInstance() => SceneObject.FindFirst<T>(includeInactive: true);

    static T CreateNewInstance() => new SceneObject($"New {typeof(T).Name} (Singleton)").Add<T>();
}
