/** The creatures that come from model files. */
export {
  isModelSpecies,
  loadSpeciesModel,
  ModelCreature,
  modelReady,
  preloadModels,
} from './creatures/model.ts'
