/*
 * Holds one looping effect per particle type, read from a YAML file by the loader that Register
 * ties to the same path Instance loads.
 */
namespace Tamberlyn.Game;

/// <summary>The looping effect of each <see cref="ParticleType"/>. Loaded from assets/DataBase/ParticleDataBase.yaml.</summary>
public sealed class ParticleDataBase : EngineObject
{
    const string Path = "DataBase/ParticleDataBase";

    public LoopingEffect? torch;
    public LoopingEffect? bonfire;
    public LoopingEffect? rain;
    public LoopingEffect? fire;
    public LoopingEffect? fuse;
    public LoopingEffect? addonFurnace;

    public static ParticleDataBase? Instance => Assets.Load<ParticleDataBase>(Path);

    public static void Register() =>
        Assets.Register(Path, static () => Assets.FindFile(Path, ".yaml") is { } file ? DataReader.Read<ParticleDataBase>(DataNode.Load(file)) : null);

    /// <summary>
    /// A type without an effect, such as ParticleType.None, gives null, as does a field that is
    /// unset, so callers must handle a missing effect.
    /// </summary>
    public LoopingEffect? Get(ParticleType type) => type switch
    {
        ParticleType.Torch => torch,
        ParticleType.Bonfire => bonfire,
        ParticleType.Rain => rain,
        ParticleType.Fire => fire,
        ParticleType.Fuse => fuse,
        ParticleType.AddonFurnace => addonFurnace,
        _ => null,
    };
}
