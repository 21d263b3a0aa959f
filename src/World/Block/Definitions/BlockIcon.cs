namespace Tamberlyn.World;

/// <summary>Draws the inventory icon of a block that has none in assets/Textures/Icons/Blocks, from its textures or its model.</summary>
static class BlockIcon
{
    const int Size = 64;

    static readonly string[] sides = ["left", "right", "bottom", "top", "back", "front"];

    /// <summary>Null if the block has no textures, such as air.</summary>
    public static Sprite? Draw(BlockData block) => block switch
    {
        { shape: BlockShape.Custom } => DrawModel(block),
        { shape: BlockShape.Cube or BlockShape.Half or BlockShape.Water } => DrawCube(block),
        { singleSide: { } texture } => new Sprite(texture.Scaled(Size, Size)),
        _ => null,
    };

    static Sprite? DrawModel(BlockData block)
    {
        // A fence or wire is easiest to recognize when it is connected.
        var path = $"Models/Blocks/{block.Name}" + (block.isRuled ? ":TwoOpposite" : "");
        return BoxModel.Load(path) is { Faces: { Count: > 0 } faces } ? Draw(faces, static name => Texture2D.Find(DecorAtlas.Folder + name)) : null;
    }

    static Sprite? DrawCube(BlockData block)
    {
        Texture2D?[] textures =
        [
            block.singleLeft ?? block.singleSide, block.singleRight ?? block.singleSide, block.singleBottom ?? block.singleSide,
            block.singleTop ?? block.singleSide, block.singleBack ?? block.singleSide, block.singleFront ?? block.singleSide,
        ];
        if (textures.Contains(null))
            return null;
        var height = block.isHalfBlock ? BoxModel.UnitsPerBlock / 2 : BoxModel.UnitsPerBlock;
        var cube = $"boxes: [{{from: [0, 0, 0], to: [{BoxModel.UnitsPerBlock}, {height}, {BoxModel.UnitsPerBlock}], {string.Join(", ", sides.Select(static side => $"{side}: {side}"))}}}]";
        return Draw(BoxModel.Read(DataNode.Parse(new StringReader(cube), block.Name)).Faces, side => textures[Array.IndexOf(sides, side)]!);
    }

    static Sprite Draw(IReadOnlyList<ModelFace> faces, Func<string, Texture2D> getTexture) => new(new ModelImage(Size).Draw(faces, getTexture));
}
