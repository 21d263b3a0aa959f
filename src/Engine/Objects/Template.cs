using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// A registered way to make an object with its children and components ("Prefabs/..." paths).
/// Each instance is built anew, so its records are its own.
/// </summary>
public sealed class Template : EngineObject
{
    readonly Func<SceneObject> build;

    public Template(string name, Func<SceneObject> build)
    {
        Name = name;
        this.build = build;
    }

    /// <summary>Makes a template known to <see cref="Assets.Load{T}"/> under its path.</summary>
    public static void Register(string path, Func<SceneObject> build) =>
        Assets.Register(path, () => new Template(path[(path.LastIndexOf('/') + 1)..], build));

    /// <summary>A copy with the template's own place and turn, as last child of the parent.</summary>
    public SceneObject Instantiate(Transform? parent = null, Action<SceneObject>? beforeCreate = null) =>
        Make(parent, null, null, beforeCreate);

    /// <summary>A copy at a place in the world. The creation callbacks have run when this returns.</summary>
    public SceneObject Instantiate(Vector3 position, Quaternion rotation, Transform? parent = null, Action<SceneObject>? beforeCreate = null) =>
        Make(parent, position, rotation, beforeCreate);

    SceneObject Make(Transform? parent, Vector3? position, Quaternion? rotation, Action<SceneObject>? beforeCreate)
    {
        SceneObject made = null!;
        Construction.Run(() =>
        {
            made = build();
            made.Name = Name;
            if (parent is not null)
                made.Transform.SetParent(parent, keepWorldPlace: false);
            if (position is { } place)
                made.Transform.Position = place;
            if (rotation is { } turn)
                made.Transform.Rotation = turn;
            beforeCreate?.Invoke(made);
        });
        return made;
    }
}
