using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// A prefab: a factory for an object with its children and components, registered under a "Prefabs/..." path.
/// Each instance is built from scratch, so instances share no data.
/// </summary>
public sealed class Template : EngineObject
{
    readonly Func<SceneObject> build;

    public Template(string name, Func<SceneObject> build)
    {
        Name = name;
        this.build = build;
    }

    /// <summary>Registers a template for <see cref="Assets.Load{T}"/>.</summary>
    public static void Register(string path, Func<SceneObject> build) =>
        Assets.Register(path, () => new Template(path[(path.LastIndexOf('/') + 1)..], build));

    /// <summary>Creates an instance with the template's own position and rotation, as the parent's last child.</summary>
    public SceneObject Instantiate(Transform? parent = null, Action<SceneObject>? beforeCreate = null) =>
        CreateInstance(parent, null, null, beforeCreate);

    /// <summary>Creates an instance at a world position. <paramref name="beforeCreate"/> runs before the components' OnCreate.</summary>
    public SceneObject Instantiate(Vector3 position, Quaternion rotation, Transform? parent = null, Action<SceneObject>? beforeCreate = null) =>
        CreateInstance(parent, position, rotation, beforeCreate);

    SceneObject CreateInstance(Transform? parent, Vector3? position, Quaternion? rotation, Action<SceneObject>? beforeCreate)
    {
        SceneObject instance = null!;
        ConstructionScope.Run(() =>
        {
            instance = build();
            instance.Name = Name;
            if (parent is not null)
                instance.Transform.SetParent(parent, keepWorldTransform: false);
            if (position is { } worldPosition)
                instance.Transform.Position = worldPosition;
            if (rotation is { } worldRotation)
                instance.Transform.Rotation = worldRotation;
            beforeCreate?.Invoke(instance);
        });
        return instance;
    }
}
