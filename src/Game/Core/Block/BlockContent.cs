/*
 * Fills the gaps in a block's entry by building asset paths from its name and, for sounds, from
 * the text of a data node. Complete runs the steps in order: title and icon, faces, particle
 * texture, then sounds. Whatever the entry already sets is kept.
 */
namespace Tamberlyn.Game;

/// <summary>Gives a block the pictures and sounds that follow from its name and material, where its entry names none.</summary>
static class BlockContent
{
    public static void Complete(BlockData block, DataNode? sounds)
    {
        block.title = block.title.Length > 0 ? block.title : block.Name;
        block.icon ??= Assets.Load<Sprite>($"Textures/Icons/Blocks/{block.Name}");
        FindFaces(block);
        // Must follow FindFaces, whose textures it picks from. A six-sided block gets no side
        // texture there, so it falls through to its front unless its entry names a side.
        block.particle ??= block.singleSide ?? block.singleFront ?? block.singleTop;
        if (sounds is { IsEmpty: false })
            FindSounds(block, sounds);
    }

    static void FindFaces(BlockData block)
    {
        var path = $"Textures/Blocks/{block.Name}";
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

    /// <summary>Takes the steps, hits and so on of a folder below Sounds/Blocks.</summary>
    static void FindSounds(BlockData block, DataNode sounds)
    {
        // The node's text names the folder, so blocks can share one set of sounds. A folder that
        // doesn't exist throws, instead of leaving the block silent.
        var folder = $"Sounds/Blocks/{sounds.Text}";
        if (!Directory.Exists(Path.Combine(Assets.Root, folder)))
            throw sounds.Error($"there is no folder assets/{folder}");
        block.step = Variants(block.step, folder + "/step");
        block.impact = Variants(block.impact, folder + "/hit");
        block.place = Variants(block.place, folder + "/place");
        block.destroy = Variants(block.destroy, folder + "/break");
    }

    static AudioClip[] Variants(AudioClip[] own, string path)
    {
        // One clip in the entry is enough to skip the folder for this kind of sound.
        if (own.Length > 0)
            return own;
        var clips = new List<AudioClip>();
        // Numbers start at 1 and end at the first gap: with step_1, step_2 and step_4, only the
        // first two are loaded.
        while (Assets.Load<AudioClip>($"{path}_{clips.Count + 1}") is { } clip)
            clips.Add(clip);
        return [.. clips];
    }
}
