/*
 * Stores a local position, rotation and scale, and computes the world matrix and rotation only
 * when they are read. Setters call MarkMoved, which flags the transform and its descendants as
 * dirty; Refresh later rebuilds the cached values, parents first. World-space setters convert
 * their value into the parent's space and store it as a local one. SetParent changes the hierarchy
 * and keeps the child lists, scene roots and active state in step with it. A SceneObject must call
 * Attach before the transform is given a parent.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An object's position, rotation and scale relative to its parent. Transforms form the scene hierarchy.</summary>
public class Transform
{
    readonly List<Transform> children = [];
    SceneObject? sceneObject;
    /// <summary>
    /// A direct write to this field skips MarkMoved, so the cached matrix stays as it was until
    /// something else marks it dirty.
    /// </summary>
    private protected Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;
    Matrix4x4 world = Matrix4x4.Identity;
    Quaternion worldRotation = Quaternion.Identity;
    /// <summary>
    /// If this is set, it is also set on all descendants; Invalidate relies on that to stop early.
    /// </summary>
    bool dirty = true;

    public SceneObject SceneObject => sceneObject!;

    public Transform? Parent { get; private set; }

    public Transform Root => Parent?.Root ?? this;

    /// <summary>For UI objects, this is the draw order.</summary>
    public IReadOnlyList<Transform> Children => children;

    /// <summary>Increases when the world transform changes, so that callers can cache values derived from it.</summary>
    public int Version { get; private set; }

    public virtual Vector3 LocalPosition { get => localPosition; set { localPosition = value; MarkMoved(); } }

    public Quaternion LocalRotation { get => localRotation; set { localRotation = value; MarkMoved(); } }

    public Vector3 LocalScale { get => localScale; set { localScale = value; MarkMoved(); } }

    public Vector3 LocalEuler { get => Angles.ToEuler(localRotation); set => LocalRotation = Angles.FromEuler(value); }

    public Vector3 Position
    {
        get => LocalToWorld.Translation;
        // With an unrotated parent at x = 10 and scale 2, setting x = 14 stores a local x of 2.
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get { Refresh(); return worldRotation; }
        // World rotation is parent * local, so the parent's part is removed from the left. With
        // the parent turned 90° about Y, setting 120° about Y stores 30°.
        set => LocalRotation = Parent is null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>Degrees; applied z, then x, then y.</summary>
    public Vector3 Euler { get => Angles.ToEuler(Rotation); set => Rotation = Angles.FromEuler(value); }

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Angles.LookRotation(value, Vector3.UnitY);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    /// <summary>Row vectors: world = local × matrix.</summary>
    public Matrix4x4 LocalToWorld { get { Refresh(); return world; } }

    /// <summary>
    /// A matrix with no inverse, such as one with a zero scale, gives the identity, so points pass
    /// through unchanged.
    /// </summary>
    public Matrix4x4 WorldToLocal => Matrix4x4.Invert(LocalToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, LocalToWorld);

    public Vector3 InverseTransformPoint(Vector3 worldPoint) => Vector3.Transform(worldPoint, WorldToLocal);

    /// <summary>
    /// Uses the rotation alone, so position and scale have no effect on the result.
    /// </summary>
    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformDirection(Vector3 worldDirection) => Vector3.Transform(worldDirection, Quaternion.Inverse(Rotation));

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    /// <summary>A null parent makes the object a root of its scene.</summary>
    public void SetParent(Transform? parent, bool keepWorldTransform = true)
    {
        if (parent == Parent)
            return;
        // A cycle would make the walks along Parent, such as Root and WorldScale, run without end.
        if (parent is not null && parent.IsSelfOrDescendantOf(this))
            throw new InvalidOperationException($"'{SceneObject.Name}' can't become a descendant of itself");
        // Read while the old parent is still set, because all three are computed through it.
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        // Runs before MoveToScene, so a root is taken out of the scene it is still listed in.
        if (Parent is null)
            SceneObject.Scene.RemoveRoot(SceneObject);
        else
        {
            Parent.children.Remove(this);
            Parent.OnChildrenChanged();
        }
        Parent = parent;
        if (parent is null)
            SceneObject.Scene.AddRoot(SceneObject);
        else
        {
            parent.children.Add(this);
            if (parent.SceneObject.Scene != SceneObject.Scene)
                SceneObject.MoveToScene(parent.SceneObject.Scene);
        }
        // Needed even when the local values stay the same, since the world matrix now depends on
        // another parent.
        MarkMoved();
        if (keepWorldTransform)
        {
            // Written to the field without marking; the position setter in the next step does
            // that. A world scale of 6 under a parent scale of 3 gives 2.
            localScale = parent is null ? scale : Divide(scale, parent.WorldScale);
            SetPositionAndRotation(position, rotation);
        }
        OnParentChanged();
        parent?.OnChildrenChanged();
        // Comes last because it may run component callbacks, which then see the finished
        // hierarchy.
        SceneObject.RefreshActive();
    }

    public int SiblingIndex
    {
        get => Parent is null ? SceneObject.Scene.IndexOf(SceneObject) : Parent.children.IndexOf(this);
        set
        {
            if (Parent is null)
                return;
            Parent.children.Remove(this);
            // The limit is the count after removal: moving A in [A, B, C] to index 5 clamps to 2
            // and gives [B, C, A].
            Parent.children.Insert(Math.Clamp(value, 0, Parent.children.Count), this);
            Parent.OnChildrenChanged();
        }
    }

    /// <summary>The child at a path of names such as "Body/Head", or null.</summary>
    public Transform? Find(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            // Looks at direct children only, and the first of several with the same name wins.
            node = node.children.Find(child => child.SceneObject.Name == name);
            if (node is null)
                return null;
        }
        return node;
    }

    public bool IsSelfOrDescendantOf(Transform other)
    {
        for (Transform? node = this; node is not null; node = node.Parent)
            if (node == other)
                return true;
        return false;
    }

    /// <summary>
    /// Evaluated lazily, each parent before its children. Adding or removing children during the
    /// enumeration makes the list enumerator throw.
    /// </summary>
    public IEnumerable<Transform> SelfAndDescendants() => children.SelectMany(child => child.SelfAndDescendants()).Prepend(this);

    /// <summary>The product of the local scales up to the root. Approximate if an ancestor is both rotated and non-uniformly scaled.</summary>
    public Vector3 WorldScale => Parent is null ? localScale : localScale * Parent.WorldScale;

    protected virtual void OnParentChanged() { }

    /// <summary>Called when a child is added, removed, reordered, activated or deactivated.</summary>
    protected internal virtual void OnChildrenChanged() { }

    /// <summary>Called when the local transform changes, but not when an ancestor moves.</summary>
    protected virtual void OnMoved() { }

    /// <summary>Lets subclasses derive the local position from other state. Runs before the world matrix is recomputed.</summary>
    protected virtual void UpdateLocalPosition() { }

    protected void MarkMoved()
    {
        // Comes first, so that an OnMoved override reading world values gets new ones.
        Invalidate();
        OnMoved();
    }

    internal void Attach(SceneObject owner)
    {
        // A transform keeps its first owner, as a second one would leave two objects sharing one
        // place in the hierarchy.
        if (sceneObject is not null)
            throw new InvalidOperationException($"This transform already belongs to '{sceneObject.Name}'");
        sceneObject = owner;
    }

    void Invalidate()
    {
        Version++;
        // Refreshing a transform refreshes its ancestors too, so below a dirty one nothing is up
        // to date and the walk can end.
        if (dirty)
            return;
        dirty = true;
        foreach (var child in children)
            child.Invalidate();
    }

    protected void Refresh()
    {
        if (!dirty)
            return;
        // The dirty flag is still set here, so an override that reads this transform's own world
        // values would call Refresh again without end.
        UpdateLocalPosition();
        // Scale applies first, then rotation; the translation is written in afterwards, so neither
        // affects it.
        world = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
        world.Translation = localPosition;
        worldRotation = localRotation;
        if (Parent is not null)
        {
            // Reading the parent's matrix refreshes it first, and so on up to the root.
            world *= Parent.LocalToWorld;
            worldRotation = Parent.Rotation * localRotation;
        }
        dirty = false;
    }

    /// <summary>
    /// A zero divisor gives 0 for that axis instead of infinity or NaN.
    /// </summary>
    static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? 0 : a.X / b.X, b.Y == 0 ? 0 : a.Y / b.Y, b.Z == 0 ? 0 : a.Z / b.Z);
}
