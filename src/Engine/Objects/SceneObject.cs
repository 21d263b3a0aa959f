namespace Tamberlyn.Engine;

/// <summary>A node of the scene graph: a transform and a list of components.</summary>
public sealed partial class SceneObject : EngineObject
{
    readonly List<Component> components = [];
    bool activeSelf = true;
    bool activeInHierarchy;
    Scene scene;

    /// <summary>Creates an object in its parent's scene, or in the active scene if it has no parent.</summary>
    public SceneObject(string name = "Object", Transform? parent = null, Transform? transform = null)
    {
        Name = name;
        Transform = transform ?? new Transform();
        Transform.Attach(this);
        scene = parent?.SceneObject.scene ?? Scene.Active;
        if (parent is null)
            scene.AddRoot(this);
        else
            Transform.SetParent(parent, keepWorldTransform: false);
        RefreshActive();
    }

    public Transform Transform { get; }

    public Scene Scene => scene;

    /// <summary>Layer index, 0 to 31. Cameras and physics queries filter by it.</summary>
    public int Layer { get; set; }

    /// <summary>The object's own active flag, regardless of its ancestors.</summary>
    public bool ActiveSelf => activeSelf;

    /// <summary>True if the object and all its ancestors are active.</summary>
    public bool ActiveInHierarchy => activeInHierarchy;

    public IReadOnlyList<Component> Components => components;

    /// <summary>Activates or deactivates the object. Component callbacks run synchronously.</summary>
    public void SetActive(bool active)
    {
        if (activeSelf == active || IsDestroyed)
            return;
        activeSelf = active;
        RefreshActive();
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    public Component Add(Component component)
    {
        if (IsDestroyed)
            throw new DestroyedObjectException(Name);
        component.Attach(this);
        components.Add(component);
        if (ConstructionScope.IsActive)
            ConstructionScope.Add(component);
        else if (activeInHierarchy)
            component.CreateAndEnable();
        return component;
    }

    /// <summary>The object will be destroyed at the end of this frame, so UI layout and drawing skip it.</summary>
    internal bool IsDestroyQueued { get; private set; }

    internal override void OnDestroyQueued()
    {
        IsDestroyQueued = true;
        Transform.Parent?.OnChildrenChanged();
    }

    internal void Remove(Component component) => components.Remove(component);

    internal void MoveToScene(Scene next)
    {
        scene = next;
        foreach (var child in Transform.Children)
            child.SceneObject.MoveToScene(next);
    }

    /// <summary>Recomputes <see cref="ActiveInHierarchy"/> for this object and its descendants, and runs the callbacks where it changed.</summary>
    internal void RefreshActive()
    {
        var active = activeSelf && (Transform.Parent?.SceneObject.activeInHierarchy ?? true);
        if (active == activeInHierarchy)
            return;
        activeInHierarchy = active;
        Transform.Parent?.OnChildrenChanged();
        // Callbacks may add or remove components and children, so iterate by index and recheck the state.
        for (var i = 0; i < components.Count && activeInHierarchy == active; i++)
        {
            if (!active)
                components[i].OnObjectDeactivated();
            else if (ConstructionScope.IsActive)
                ConstructionScope.Add(components[i]);
            else
                components[i].CreateAndEnable();
        }
        for (var i = 0; i < Transform.Children.Count && activeInHierarchy == active; i++)
            Transform.Children[i].SceneObject.RefreshActive();
    }

    protected override void Release()
    {
        activeSelf = false;
        RefreshActive();
        while (Transform.Children is [.., var child])
        {
            child.SceneObject.CompleteDestruction();
            // If the child's own destruction triggered ours, it has not detached itself yet.
            child.SetParent(null, keepWorldTransform: false);
        }
        for (var i = components.Count - 1; i >= 0; i = Math.Min(i - 1, components.Count - 1))
            components[i].CompleteDestruction();
        Transform.SetParent(null, keepWorldTransform: false);
        scene.RemoveRoot(this);
    }
}
