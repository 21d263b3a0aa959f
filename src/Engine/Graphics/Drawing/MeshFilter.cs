namespace Tamberlyn.Engine;

/// <summary>Holds the mesh of an object.</summary>
public sealed class MeshFilter : Component
{
    bool owned;
    Mesh? mesh;

    /// <summary>The mesh. Other objects may share it.</summary>
    public Mesh? SharedMesh
    {
        get => mesh;
        set
        {
            owned &= ReferenceEquals(mesh, value);
            mesh = value;
        }
    }

    /// <summary>This object's own instance of the mesh. The first read copies the shared mesh and replaces it.</summary>
    public Mesh Mesh
    {
        get
        {
            if (owned && mesh.Exists())
                return mesh;
            mesh = mesh.OrNull()?.Copy() ?? new Mesh();
            owned = true;
            return mesh;
        }
        set => SharedMesh = value;
    }

    /// <summary>Destroys the mesh only if it is this object's own instance.</summary>
    protected override void OnDestroy()
    {
        if (owned)
            DestroyNow(mesh);
    }
}
