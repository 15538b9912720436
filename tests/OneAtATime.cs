// There is one application in a process, so tests that start it cannot overlap.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
