namespace Tamberlyn.World;

/// <summary>Builds unlit meshes of structures, without culling hidden faces.</summary>
public static partial class StructureGeneration
{
    /// <summary>The six faces of a box that is centered on the origin.</summary>
    public static Face[] GetFaces(float x, float y, float z)
    {
        var size = new Vector3(x, y, z);
        return Array.ConvertAll(FaceUtil.BlockFaces, face =>
            new Face(face.side, face.corner * size, (face.cornerUp - face.corner) * size, (face.right - face.corner) * size, face.flip, face.uv));
    }
}
