/*
 * Hooks chunks into the game's start: light tables and custom meshes become start steps, the
 * meshes not required, and assets and mesher commands get registered.
 */
namespace Tamberlyn.Game;

sealed class ChunkArea : GameArea
{
    public override IEnumerable<StartStep> StartSteps =>
    [
        new(StartOrder.LightTables, "LightGeneration.Initialize", LightGeneration.Initialize),
        new(StartOrder.CustomMeshes, "ChunkCustomMesh.Initialize", static () => ChunkCustomMesh.Initialize().Forget(), IsRequired: false),
    ];

    public override void RegisterContent() => ChunkAssets.Register();

    public override void RegisterDriveCommands() => MesherDriveCommands.Register();
}
