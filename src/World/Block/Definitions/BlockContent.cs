namespace Tamberlyn.World;

/// <summary>Fills in the textures, models and sounds that a block's definition omits, by naming convention.</summary>
static class BlockContent
{
    public static void ApplyDefaults(BlockData block, DataNode? sounds, bool hasDrops)
    {
        block.title = block.title.Length > 0 ? block.title : block.Name;
        if (block.originalBlock is not null)
            ConfigureHalfBlock(block);
        if (!hasDrops)
            block.drops = [new DropData { baseData = block }];
        if (block.shape == BlockShape.Custom)
            LoadModel(block);
        LoadFaceTextures(block);
        block.icon ??= Assets.Load<Sprite>($"Textures/Icons/Blocks/{block.Name}") ?? BlockIcon.Draw(block);
        block.defaultTextures = BlockTexture.FromBlock(block);
        block.particle ??= block.singleSide ?? block.singleFront ?? block.singleTop;
        if (block.isPresentedOnMap && block.mapColor == default && (block.singleTop ?? block.singleSide) is { } topTexture)
            block.mapColor = GetAverageColor(topTexture);
        block.distantColor = block.mapColor;
        if (sounds is { IsEmpty: false })
            LoadSounds(block, sounds);
    }

    internal static Color GetAverageColor(Texture2D texture)
    {
        var sum = Vector3.Zero;
        var count = 0;
        foreach (var pixel in texture.Pixels)
            if (pixel.A > 0)
            {
                sum += new Vector3(pixel.R, pixel.G, pixel.B);
                count++;
            }
        sum /= Math.Max(count, 1) * 255;
        return new Color(sum.X, sum.Y, sum.Z, 1);
    }

    static void LoadFaceTextures(BlockData block)
    {
        var path = $"Textures/Blocks/{(block.originalBlock ?? block).Name}";
        switch (block.sideCount)
        {
            case BlockSideCount.One:
                block.singleSide ??= Assets.Load<Texture2D>(path);
                break;
            case BlockSideCount.Three:
                block.singleTop ??= Assets.Load<Texture2D>(path + "_top");
                block.singleSide ??= Assets.Load<Texture2D>(path + "_side");
                block.singleBottom ??= Assets.Load<Texture2D>(path + "_bottom");
                break;
            case BlockSideCount.Six:
                block.singleLeft ??= Assets.Load<Texture2D>(path + "_left");
                block.singleRight ??= Assets.Load<Texture2D>(path + "_right");
                block.singleBottom ??= Assets.Load<Texture2D>(path + "_bottom");
                block.singleTop ??= Assets.Load<Texture2D>(path + "_top");
                block.singleBack ??= Assets.Load<Texture2D>(path + "_back");
                block.singleFront ??= Assets.Load<Texture2D>(path + "_front");
                break;
        }
    }

    /// <summary>Turns a copy of a block's definition into its half block, and makes that the original's half drop.</summary>
    static void ConfigureHalfBlock(BlockData half)
    {
        half.isHalfBlock = true;
        half.isCanBeHalf = false;
        half.shape = BlockShape.Half;
        half.collider = BlockCollider.HalfBlock;
        half.title = half.Name;
        half.originalBlock!.halfDrop = new DropData { baseData = half };
    }

    /// <summary>
    /// Loads the box model named after a custom-shaped block. The model variant "open" is the interacted state, and the variants
    /// named after rule tiles are used when the block connects to its neighbors.
    /// </summary>
    static void LoadModel(BlockData block)
    {
        var path = $"Models/Blocks/{block.Name}";
        block.customMesh ??= Assets.Load<Mesh>(path);
        block.positionOffset = OffsetOrFloor(block.positionOffset);
        block.positionOffsetY = OffsetOrFloor(block.positionOffsetY);
        block.positionInteractedOffset = OffsetOrFloor(block.positionInteractedOffset);
        block.positionInteractedOffsetY = OffsetOrFloor(block.positionInteractedOffsetY);
        if (BoxModel.GetForms(path).Contains("open"))
            block.interactedMesh ??= Assets.Load<Mesh>(path + ":open");
        if (block.isRuled)
        {
            block.None ??= Assets.Load<Mesh>(path + ":None");
            block.One ??= Assets.Load<Mesh>(path + ":One");
            block.TwoOpposite ??= Assets.Load<Mesh>(path + ":TwoOpposite");
            block.TwoAdjacent ??= Assets.Load<Mesh>(path + ":TwoAdjacent");
            block.Three ??= Assets.Load<Mesh>(path + ":Three");
            block.Four ??= Assets.Load<Mesh>(path + ":Four");
            if (BoxModel.GetForms(path).Contains("Rise"))
                (block.Rise, block.Column) = (Assets.Load<Mesh>(path + ":Rise"), Assets.Load<Mesh>(path + ":Column"));
        }
        block.customMeshPrefab ??= new Template(block.Name, () => CreateModelObject(block));
        if (BoxModel.Load(path) is { Faces: [var face, ..] })
            block.particle ??= Assets.Load<Texture2D>(DecorAtlas.Folder + face.TextureName);
    }

    /// <summary>A standalone model for drops and held blocks. The caller assigns the texture.</summary>
    static SceneObject CreateModelObject(BlockData block)
    {
        var model = new SceneObject(block.Name);
        model.Add<MeshFilter>().SharedMesh = block.customMesh;
        var renderer = model.Add<MeshRenderer>();
        if (Assets.Load<Shader>("Shaders/Entity") is { } shader)
        {
            renderer.SharedMaterial = new Material(shader, block.Name);
            // Lily pads and flames are single quads and must be visible from both sides.
            renderer.SharedMaterial.SetFloat("_Cull", 0);
        }
        return model;
    }

    /// <summary>Models sit on the floor of their cell unless the definition gives an offset.</summary>
    static Vector3 OffsetOrFloor(Vector3 offset) => offset == Vector3.Zero ? new Vector3(0, -0.5f, 0) : offset;

    /// <summary>Loads the step, hit, place and break sounds from a folder in Sounds/Blocks.</summary>
    static void LoadSounds(BlockData block, DataNode sounds)
    {
        var folder = $"Sounds/Blocks/{sounds.Text}";
        if (!Directory.Exists(Path.Combine(Assets.Root, folder)))
            throw sounds.Error($"there is no folder assets/{folder}");
        block.step = LoadIfEmpty(block.step, folder + "/step");
        block.impact = LoadIfEmpty(block.impact, folder + "/hit");
        block.place = LoadIfEmpty(block.place, folder + "/place");
        block.destroy = LoadIfEmpty(block.destroy, folder + "/break");
    }

    static AudioClip[] LoadIfEmpty(AudioClip[] clips, string path) => clips.Length > 0 ? clips : LoadSoundVariants(path);

    /// <summary>Loads the clip at the path or, if there is none, its numbered variants (path_1, path_2, ...).</summary>
    public static AudioClip[] LoadSoundVariants(string path)
    {
        if (Assets.Load<AudioClip>(path) is { } single)
            return [single];
        var clips = new List<AudioClip>();
        while (Assets.Load<AudioClip>($"{path}_{clips.Count + 1}") is { } clip)
            clips.Add(clip);
        return [.. clips];
    }
}
