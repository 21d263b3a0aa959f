/*
 * Checks definitions against the game's rules and returns each breach as a text. Validate picks
 * the checks by the definition's type and runs them to the end, since each is an iterator that
 * yields one message per broken rule and then carries on. DefinitionLibrary.FindRuleViolations
 * attaches the texts to the definition's YAML entry and drops repeated messages. The definitions
 * have to be filled first, because the checks read resolved meshes, textures, sounds and
 * references.
 */
namespace Tamberlyn.Game;

/// <summary>Validates the required fields and value ranges of block and item definitions.</summary>
static class DefinitionRules
{
    /// <summary>
    /// The arms are tried in order, so "air" and "empty" have to stand before the general block
    /// arm, or they would get the full set of block checks. A half block is checked as a block of
    /// its own.
    /// </summary>
    public static IEnumerable<string> Validate(BaseData definition) => definition switch
    {
        BlockData { Name: "air" or "empty" } => [],
        BlockData block => [.. ValidateCommon(block, "Blocks"), .. ValidateBlock(block), .. ValidateTextures(block), .. ValidateSounds(block), .. block.drops.SelectMany(ValidateDrop)],
        ItemData item => [.. ValidateCommon(item, "Items"), .. ValidateItem(item)],
        _ => [],
    };

    /// <summary>
    /// The kind is the folder below Textures/Icons that the message about a missing icon names.
    /// </summary>
    static IEnumerable<string> ValidateCommon(BaseData definition, string kind)
    {
        if (definition.GetTranslatedTitle().Length == 0)
            yield return $"{definition.Name} has no title";
        if (definition.GetTranslatedDescription().Length == 0)
            yield return $"{definition.Name} has no description";
        // A block's icon is drawn from its textures, whose absence is reported anyway.
        if (definition.GetIcon() is null && !(definition is BlockData block && ValidateTextures(block).Any()))
            yield return $"there is no texture assets/Textures/Icons/{kind}/{definition.Name}.png";
        // A price of 0 passes; only negative amounts are reported.
        if (definition.GetCurrency().amount < 0)
            yield return $"the price of {definition.Name} is below 0";
    }

    static IEnumerable<string> ValidateBlock(BlockData block)
    {
        // An id listed in namedIds is bound to its name, so the block of that name must carry
        // exactly that id. This compares block.id, so ids have to be assigned before validation.
        foreach (var (id, name) in BlockDataBase.namedIds)
            if (name == block.Name && id != block.id)
                yield return $"the id of {name} has to be {id}";
        if (block.light > 15)
            yield return $"light is {block.light}, not 0 to 15";
        if (block.durability < 0)
            yield return $"durability is {block.durability}, below 0";
        if (block.explosionRadius is < 0 or > 16)
            yield return $"explosionRadius is {block.explosionRadius}, not 0 to 16";
        // The fuse matters only with a blast radius: radius 0 with fuseTime 0 passes, while radius
        // 3 with fuseTime 0.5 is reported.
        if (block.explosionRadius > 0 && block.fuseTime is < 1 or > 59)
            yield return "an explosive block needs a fuseTime of 1 to 59 game minutes";
        // Applies to every block that gets here, whatever its type or shape.
        if (block.tickInterval < 0.05f)
            yield return $"tickInterval is {block.tickInterval} seconds, below 0.05";
        if (block.liquidSpread > 15)
            yield return $"liquidSpread is {block.liquidSpread}, not 0 to 15";
        if (block.shape == BlockShape.Custom && block.transparency != BlockTransparency.Transparent)
            yield return "models have to be Transparent, or they hide the faces behind them";
        // Mechanisms are exempt, so one may emit light and still be NotTransparent.
        if (block.light > 0 && !block.isMechanism && block.transparency == BlockTransparency.NotTransparent)
            yield return "a light-emitting block can't be NotTransparent, because its light would not propagate";
        // All six tile meshes must be set; a RuledMeshFallback does not make up for a missing one
        // here.
        if (block.isRuled && (block.ruledCategory == RuledCategory.None || new[] { block.None, block.One, block.TwoOpposite, block.TwoAdjacent, block.Three, block.Four }.Contains(null)))
            yield return "a block with isRuled needs a ruledCategory and a model variant for each tile";
    }

    /// <summary>
    /// Also called by ValidateCommon, which leaves out the icon message as soon as this yields
    /// anything.
    /// </summary>
    static IEnumerable<string> ValidateTextures(BlockData block)
    {
        // The model is checked in addition to the faces: a custom shape whose sideCount is One,
        // Three or Six needs those textures too.
        if (block.shape == BlockShape.Custom && block.customMesh is null)
            yield return $"there is no model assets/Models/Blocks/{block.Name}.yaml";
        (string Ending, Texture2D? Texture)[] faces = block.sideCount switch
        {
            BlockSideCount.One => [("", block.singleSide)],
            BlockSideCount.Three => [("_top", block.singleTop), ("_side", block.singleSide), ("_bottom", block.singleBottom)],
            BlockSideCount.Six => [("_left", block.singleLeft), ("_right", block.singleRight), ("_bottom", block.singleBottom), ("_top", block.singleTop), ("_back", block.singleBack), ("_front", block.singleFront)],
            _ => [],
        };
        // A half block is reported under its original's name, so "stone_half" asks for
        // "stone_top.png" and not "stone_half_top.png".
        foreach (var (suffix, texture) in faces)
            if (texture is null)
                yield return $"there is no texture assets/Textures/Blocks/{(block.originalBlock ?? block).Name}{suffix}.png";
    }

    static IEnumerable<string> ValidateSounds(BlockData block)
    {
        // Liquids, fire and air-like blocks need no sounds.
        if (block.type is BlockType.Liquid or BlockType.Plasma || block.material == BlockMaterial.Air)
            yield break;
        // Each of the four needs at least one clip, so a block with only step sounds gets three
        // messages.
        foreach (var (name, clips) in new[] { ("step", block.step), ("impact", block.impact), ("place", block.place), ("destroy", block.destroy) })
            if (clips.Length == 0)
                yield return $"{block.Name} has no sound for {name}; 'sounds' names a folder that has them all";
        if (block.isInteractive && block.use.Length == 0)
            yield return $"{block.Name} has no sound for use";
        if (block.explosionRadius > 0 && block.explosion.Length == 0)
            yield return $"{block.Name} has no sound for explosion";
    }

    static IEnumerable<string> ValidateDrop(DropData drop)
    {
        if (drop.baseData is null)
            yield return "a drop names neither block nor item";
        // The lower bound is exclusive: 0 is reported, 0.25 and 1 pass.
        if (drop.dropProbability is <= 0 or > 1)
            yield return $"dropProbability is {drop.dropProbability}, not above 0 and up to 1";
        // X is the minimum and Y the maximum. Equal values give a fixed count, so (2, 2) passes
        // and (3, 1) is reported.
        if (drop.dropRange.X < 0 || drop.dropRange.Y < drop.dropRange.X)
            yield return $"dropRange is {drop.dropRange}, not a minimum and a maximum count";
    }

    static IEnumerable<string> ValidateItem(ItemData item)
    {
        if (item.stack is < 1 or > 64)
            yield return $"stack is {item.stack}, not 1 to 64";
        // The "or" joins the three types within the pattern, so the condition in brackets applies
        // to tools, armour and ranged weapons alike.
        if (item is ItemToolsData or ItemArmorsData or ItemRangedData && (item.GetMaxDurability() <= 0 || item.stack != 1))
            yield return "what wears out needs a maxDurability and a stack of 1";
        // The nested Min calls give the lowest of the four damages: 4, 3, 2 and 0 give 0, which is
        // reported.
        if (item is ItemToolsData tool && Math.Min(Math.Min(tool.dirtDamage, tool.woodDamage), Math.Min(tool.stoneDamage, tool.metalDamage)) < 1)
            yield return "a tool needs a damage of at least 1 to dirt, wood, stone and metal, or it would be weaker than the bare hand";
        // Ammunition is an ItemWeaponData too, but is not used for melee.
        if (item is ItemToolsData { hitDelay: <= 0 } or ItemWeaponData { hitDelay: <= 0, maxDurability: > 0 })
            yield return "hitDelay has to be above 0";
        if (item is ItemArmorsData { defence: < 0 or > 100 })
            yield return "defence is a percentage";
        // Both lists are required; one message covers either being empty.
        if (item is ItemRangedData ranged && (ranged.ammo.Length == 0 || ranged.shotSounds.Length == 0))
            yield return "a ranged weapon needs ammo and shotSounds";
        // The lengths are added because one filled list is enough: no treeData and two plantData
        // entries give 2 and pass.
        if (item is ItemSeedData seed && (seed.growthTime == 0 || seed.plantedBlock is null || seed.treeData.Length + seed.plantData.Length == 0))
            yield return "a seed needs a growthTime, a plantedBlock and treeData or plantData";
        // Biomes and trees are created on first reference and filled later; one that stays empty is a misspelled name.
        foreach (var tree in (item as ItemSeedData)?.treeData ?? [])
            if (tree.dataV2.Length == 0)
                yield return $"there is no structure '{tree.Name}'";
        // Without a WorldData instance the comparison is null == false, which is not true, so
        // biome names go unchecked then.
        foreach (var modifier in (item as ItemSeedData)?.biomeGrowthModifiers ?? [])
            if (WorldData.Instance?.biomeList.Contains(modifier.biomeData!) == false)
                yield return $"there is no biome '{modifier.biomeData!.Name}'";
        // Matches only when both are null, so either one is enough.
        if (item is ItemEggData { creatureData: null, characterData: null })
            yield return "an egg needs a creatureData or a characterData";
    }
}
