namespace Tamberlyn.Engine;

/// <summary>Holds the mesh of an object.</summary>
public sealed class MeshFilter : Component
{
    bool owned;
    Mesh? mesh;

    /// <summary>The mesh, as others may use it too.</summary>
    public Mesh? SharedMesh
    {
        get => mesh;
        set
        {
            owned &= ReferenceEquals(mesh, value);
            mesh = value;
        }
    }

    /// <summary>This object's own copy, made at the first call; from then on the shared mesh is this copy.</summary>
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

    /// <summary>An own copy belongs to nobody else, so it goes with the object.</summary>
    protected override void OnDestroy()
    {
        if (owned)
            DestroyNow(mesh);
    }
}
