namespace Tamberlyn.Common;

/// <summary>A lighter, main-thread-only variant of <see cref="Singleton{T}"/>, with an <see cref="Initialize"/> hook instead of events.</summary>
public abstract class BehaviourSingleton<T> : Component where T : BehaviourSingleton<T>, new()
{
    static T? _instance;

    /// <summary>The instance. Created on a new scene object if no scene has one.</summary>
    public static T Instance => _instance.OrNull() ?? (_instance = FindExistingInstance() ?? CreateNewInstance());

    /// <summary>The instance, or null. Never creates one.</summary>
    public static T? Existing => _instance.OrNull() ?? FindExistingInstance();

    /// <summary>Enables the instance, if there is one.</summary>
    public static void Enable()
    {
        if (_instance.Exists())
            _instance.Enabled = true;
    }

    /// <summary>False on a duplicate, which is about to be destroyed.</summary>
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

    /// <summary>Runs once on the instance, and never on duplicates.</summary>
    protected virtual void Initialize() { }

    static T? FindExistingInstance() => SceneObject.FindFirst<T>(includeInactive: true);

    static T CreateNewInstance() => new SceneObject($"New {typeof(T).Name} (Singleton)").Add<T>();
}
