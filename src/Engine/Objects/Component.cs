using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// Behaviour attached to a scene object. Override the callbacks you need; a component without frame callbacks costs nothing per frame.
/// Order: OnCreate, OnEnable, OnStart (before its first frame), the frame callbacks, OnDisable, OnDestroy.
/// </summary>
public abstract class Component : EngineObject
{
    SceneObject? sceneObject;
    bool enabled = true;
    bool created;
    bool activeAndEnabled;
    internal bool Started;
    internal List<Routine>? Routines;

    public override string Name
    {
        get => sceneObject?.Name ?? base.Name;
        set
        {
            if (sceneObject is null)
                base.Name = value;
            else
                sceneObject.Name = value;
        }
    }

    public SceneObject SceneObject => !IsDestroyed && sceneObject is not null ? sceneObject : throw new DestroyedObjectException(GetType().Name);

    public Transform Transform => SceneObject.Transform;

    /// <summary>A disabled component gets no frame callbacks. Its routines and event subscriptions keep running.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed)
                return;
            enabled = value;
            if (!created)
                return;
            if (value && sceneObject!.ActiveInHierarchy)
                CreateAndEnable();
            else
                Disable();
        }
    }

    public bool IsActiveAndEnabled => activeAndEnabled;

    public T? Get<T>() where T : class => SceneObject.Get<T>();

    /// <summary>
    /// Runs the routine synchronously up to its first yield; an exception before that reaches the caller.
    /// The routine stops when the scene object is deactivated or destroyed.
    /// </summary>
    public Routine StartRoutine(IEnumerator steps)
    {
        if (!SceneObject.ActiveInHierarchy)
            throw new InvalidOperationException($"'{Name}' is inactive and can't start a routine");
        return Routine.Start(this, steps);
    }

    /// <summary>Stops immediately. Safe to call from inside the routine and for one that has ended.</summary>
    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        for (var i = (Routines?.Count ?? 0) - 1; i >= 0; i = Math.Min(i, Routines!.Count) - 1)
            Routines![i].Stop();
    }

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnFrame() { }
    protected virtual void OnLateFrame() { }
    protected virtual void OnPhysicsStep() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    internal void Attach(SceneObject owner)
    {
        if (sceneObject is not null)
            throw new InvalidOperationException($"{GetType().Name} already belongs to '{sceneObject.Name}'");
        sceneObject = owner;
    }

    /// <summary>Runs OnCreate if it has not run yet, then OnEnable if the component is enabled and its object is active.</summary>
    internal void CreateAndEnable()
    {
        Create();
        EnableIfActive();
    }

    internal void Create()
    {
        if (created || IsDestroyed)
            return;
        created = true;
        InvokeGuarded(static c => c.OnCreate());
    }

    internal void EnableIfActive()
    {
        if (activeAndEnabled || !created || IsDestroyed || !enabled || !sceneObject!.ActiveInHierarchy)
            return;
        activeAndEnabled = true;
        ComponentCallbacks.Add(this);
        InvokeGuarded(static c => c.OnEnable());
    }

    /// <summary>Called when the scene object is deactivated: stops frame callbacks and routines.</summary>
    internal void OnObjectDeactivated()
    {
        Disable();
        StopAllRoutines();
    }

    internal void CallStart() => OnStart();
    internal void CallFrame() => OnFrame();
    internal void CallLateFrame() => OnLateFrame();
    internal void CallPhysicsStep() => OnPhysicsStep();

    protected override void Release()
    {
        Disable();
        StopAllRoutines();
        if (created)
            InvokeGuarded(static c => c.OnDestroy());
        sceneObject?.Remove(this);
    }

    void Disable()
    {
        if (!activeAndEnabled)
            return;
        activeAndEnabled = false;
        ComponentCallbacks.Remove(this);
        InvokeGuarded(static c => c.OnDisable());
    }

    /// <summary>Logs the callback's exception, so that the callbacks of other components still run.</summary>
    void InvokeGuarded(Action<Component> callback)
    {
        try
        {
            callback(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
