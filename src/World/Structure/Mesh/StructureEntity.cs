namespace Tamberlyn.World;

/// <summary>Shows a structure as one box of its size on the object's <see cref="MeshFilter"/>.</summary>
public class StructureEntity : Component
{
    public StructureData? data;
    public StructureMesh? meshData;

    /// <summary>Builds the mesh. <see cref="data"/> must be set.</summary>
    public void Create()
    {
        meshData = new StructureMesh(Get<MeshFilter>()!);
        CloudStructureGeneration.CreateCloud(data!, meshData, Vector3Int.Zero);
    }

    protected override void OnDestroy() => Destroy(meshData?.mesh);
}
