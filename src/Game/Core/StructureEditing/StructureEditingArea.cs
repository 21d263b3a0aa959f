/*
 * Registers what the structure editors offer to the rest of the program: sample screens, the
 * editor scene, a value with the block count and two commands that convert text files to YAML.
 * Each command reads its arguments first and returns an action that does the file work, so a bad
 * argument is reported before any file is read or written.
 */
namespace Tamberlyn.Game;

sealed class StructureEditingArea : GameArea
{
    /// <summary>
    /// Nothing is built when the list is read; each entry creates its screen once its lambda is
    /// called with a canvas.
    /// </summary>
    public override IEnumerable<ScreenSample> Screens =>
    [
        new("structures", static canvas => ConstructorMenu.Build(canvas).Show([(0, "Harbor tower"), (1, "Building1")])),
        new("structure-name", static canvas => SavePlayerStructureDialog.Build(canvas).ShowDialog(static name => Log.Info($"Chosen: {name}"), "Building1")),
        new("structure-builder", static canvas => PlayerBuilderInterface.Build(canvas)),
        new("structure-editor", static canvas => StructureEditorInterface.Build(canvas)),
    ];

    /// <summary>What an imported structure may need, because a plain list of ids has neither states nor a pivot.</summary>
    static readonly Dictionary<string, Action<StructureData>> repairs = new()
    {
        ["doors"] = StructureFixer.FixDoors,
        ["beds"] = StructureFixer.FixBeds,
        ["old-beds"] = StructureFixer.FixBedsNew,
        ["air"] = StructureFixer.FixAir,
        ["pivot"] = static structure => structure.FixOffsets(),
    };

    /// <summary>
    /// Searched anew on each call, so it follows the editor that is open now. Without one it is
    /// null, and so is the block count.
    /// </summary>
    static BlockSpawnerBase? Spawner => SceneObject.FindFirst<BuilderInterface>()?.Spawner;

    public override void RegisterScenes() => Scenes.Register(BuilderScene.EditorSceneName, BuilderScene.BuildEditor);

    public override void RegisterDriveCommands()
    {
        DriveValues.Register("structure-blocks", static () => Spawner?.BlockDictionary.Count);
        DriveCommands.RegisterAction("convert-structure FILE X Y Z [REPAIR...]", static line =>
        {
            var (file, size) = (line.Word(1), new Vector3Int(line.Integer(2), line.Integer(3), line.Integer(4)));
            var chosen = new List<Action<StructureData>>();
            // Word 1 is the file and words 2 to 4 are the size, so repairs start at word 5. They
            // run in the order given, and one that is named twice runs twice.
            for (var i = 5; i < line.Count; i++)
                chosen.Add(repairs.GetValueOrDefault(line.Word(i)) ?? throw line.Error($"'{line.Word(i)}' is no repair; there are {string.Join(", ", repairs.Keys)}"));
            return () =>
            {
                var structure = new ConverterManager { structureSize = size }.GenerateStructureSo(File.ReadAllText(file));
                // Repairs change the structure in place, so they must come before the write.
                foreach (var repair in chosen)
                    repair(structure);
                // The result lands beside the input: tower.txt becomes tower.yaml.
                StructureFileWriter.Write(Path.ChangeExtension(file, ".yaml"), structure);
            };
        });
        DriveCommands.RegisterAction("convert-world FILE X Y Z", static line =>
        {
            var (file, start) = (line.Word(1), new Vector3Int(line.Integer(2), line.Integer(3), line.Integer(4)));
            // Only the world's blocks are written, one line per cell, such as "  - {index: 12,
            // value: 3}". The leading spaces are YAML nesting and must stay deeper than those of
            // "blocks:" or equal to them. An existing file of that name is overwritten.
            return () => File.WriteAllLines(Path.ChangeExtension(file, ".yaml"),
            [
                "worldSaveSerialized:",
                "  blocks:",
                .. new ConverterManager { worldPos = start }.GenerateWorldSo(File.ReadAllText(file)).blocks.Select(static cell => $"  - {{index: {cell.index}, value: {cell.value}}}"),
            ]);
        });
    }
}
