/*
 * Fills a BlockPatch with ground, a pool, a house and a tree, turns it into one mesh and shows it
 * with four materials. Two orders tie this class to BlockPatch: the texture list gives the layer
 * numbers stored in the mesh, and the materials follow the submeshes. Build also sets the global
 * light and render settings, which reach beyond the terrain.
 */
namespace Tamberlyn.Game;

/// <summary>The gallery's terrain: lit blocks from one texture array, swaying plants, a pool, and a house with a torch.</summary>
static class BlockExhibit
{
    const int Size = 28;
    /// <summary>
    /// A texture's position here is its layer in the texture array and in the mesh, so a texture
    /// used by the patch has to be listed.
    /// </summary>
    static readonly string[] textures =
    [
        "dirt", "dirtGrassGreen_side", "dirtGrassGreen_top", "stone", "sand", "brickRed", "plankOak", "woodOak_side", "leafGreen",
        "glassBlue", "water", "herbGreen", "flowerPoppy", "flowerDandelion", "blockGlowYellow", "lava",
    ];

    public static void Build(Vector3 position)
    {
        var patch = new BlockPatch(Size, 12) { Layers = textures };
        // The ground comes first because the other steps overwrite parts of it.
        AddGround(patch);
        AddPool(patch, 19, 15);
        AddHouse(patch, 4, 17);
        AddTree(patch, 22, 22);
        var holder = new SceneObject("Blocks");
        // Cells are centered on integer coordinates; the offset puts the ground surface at y = 0.
        holder.Transform.Position = position - new Vector3(Size / 2, 3.5f, Size / 2);
        holder.Add<MeshFilter>().SharedMesh = patch.Build();
        holder.Add<MeshRenderer>().SharedMaterials = CreateMaterials();
        SetUpLighting();
    }

    /// <summary>Late afternoon light, with all expensive effects enabled.</summary>
    static void SetUpLighting()
    {
        ShaderGlobals.SetFloat("_SunLightIntensity", 1);
        RenderSettings.SunDirection = Vector3.Normalize(new Vector3(0.6f, 0.62f, -0.5f));
        RenderSettings.ShadowDistance = 30;
        RenderSettings.AmbientOcclusion = true;
        RenderSettings.Bloom = true;
        RenderSettings.Hdr = true;
    }

    static void AddGround(BlockPatch patch)
    {
        // The fixed seed gives the same plants on each run.
        var random = new Random(3);
        for (var x = 0; x < Size; x++)
            for (var z = 0; z < Size; z++)
            {
                patch.Fill(x, 0, z, x, 2, z, "dirt");
                patch[x, 3, z] = "dirtGrassGreen_top";
                // About one cell in nine gets a plant, half of them herbs, and the middle strip up
                // to z = 18 stays bare.
                if (random.Next(9) == 0 && (x < 9 || x > 19 || z > 18))
                    patch[x, 4, z] = random.Next(4) switch { 0 => "flowerPoppy", 1 => "flowerDandelion", _ => "herbGreen" };
            }
    }

    static void AddPool(BlockPatch patch, int x, int z)
    {
        patch.Fill(x, 3, z, x + 5, 3, z + 4, "sand");
        // The water is three cells deep and leaves a rim of sand one cell wide. The next step
        // clears plants that the ground step put above the pool.
        patch.Fill(x + 1, 1, z + 1, x + 4, 3, z + 3, "water");
        patch.Fill(x, 4, z, x + 5, 4, z + 4, "");
        patch[x, 4, z + 4] = patch[x, 5, z + 4] = "glassBlue";
    }

    static void AddHouse(BlockPatch patch, int x, int z)
    {
        patch.Fill(x, 4, z, x + 5, 7, z + 4, "brickRed");
        patch.Fill(x, 8, z, x + 5, 8, z + 4, "plankOak");
        // Hollows out the brick box. The range starts at z and not at z + 1, so the wall on that
        // side disappears and the house stands open there.
        patch.Fill(x + 1, 4, z, x + 4, 7, z + 3, "");
        patch.Fill(x + 1, 3, z, x + 4, 3, z + 3, "stone");
        patch[x + 3, 4, z + 3] = "blockGlowYellow";
        patch.TorchPosition = new Vector3(x + 3, 4, z + 2);
    }

    static void AddTree(BlockPatch patch, int x, int z)
    {
        patch.Fill(x - 2, 7, z - 2, x + 2, 8, z + 2, "leafGreen");
        patch.Fill(x - 1, 9, z - 1, x + 1, 9, z + 1, "leafGreen");
        // The trunk comes after the leaves to replace their middle cells at heights 7 and 8; the
        // leaves at 9 cover its top.
        patch.Fill(x, 4, z, x, 8, z, "woodOak_side");
    }

    static Material[] CreateMaterials()
    {
        var layers = new TextureArray(32, 32, textures.Length);
        for (var i = 0; i < textures.Length; i++)
            layers.SetLayer(i, Texture2D.Find("Textures/Blocks/" + textures[i]));
        // The order must match the submeshes of BlockPatch.Build: solid blocks, plants, leaves,
        // water.
        return [CreateMaterial("Chunk", "_TYPE_GENERALORDECOR"), CreateMaterial("Chunk", "_TYPE_GRASS"), CreateMaterial("Chunk", "_TYPE_LEAF"), CreateMaterial("Water", "_TYPE_WATER")];

        Material CreateMaterial(string shader, string keyword)
        {
            var material = new Material(Shader.Find(shader));
            material.SetKeyword("_TEXTURE_ARRAY");
            material.SetKeyword(keyword);
            material.SetTexture("_Layers", layers);
            return material;
        }
    }
}
